import type { PayResponse } from './pay'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient, apiPath } from '@/common/request'

/** Some pieces of one specification in an order. */
export interface OrderDeputy {
  /** Names the line when a refund is asked for, when it is reviewed, and in a chat. */
  deputyId: string | number
  id: string | number
  /** The goods: the first of the three that is set. */
  prodId?: string | number
  commodityId?: string | number
  serviceId?: string | number
  commodityName: string
  commodityUrl: string
  commoditySpecId?: string | number
  commoditySpecName?: string
  commodityCount: number
  /** Price of one piece. */
  deputyMoney: Amount
  /** Why money was asked back for it. */
  orderRefundMsg?: string
  /** Position in the dictionary of refund states. 0 and 3: no refund is open. */
  refundStatus?: Code
  /** 0 until it has been reviewed. */
  status?: Code
  /** The form that its buyer filled in, as JSON text. */
  formJson?: string
}

interface OrderStore {
  id: string | number
  /** 2 is a store around the corner. */
  type?: Code
  name: string
  logo: string
  storeHasOwn?: Code
  hasOwn?: Code
}

/** What one store has sold in one go. Times are texts as the server writes them. */
export interface Order {
  /** Names the record; `orderId` is the number that the buyer knows. */
  id: string | number
  orderId: string
  storeId?: string | number
  storeName?: string
  store?: OrderStore
  /** See `orderStates` in common/orders. */
  receivingStatus: Code
  /** 2: its buyer collects it. */
  receivingType?: Code
  /** 0 while no refund is open. */
  orderRefundStatus?: Code
  /** Code and name of the pay channel. */
  orderPayType?: string
  orderPayName?: string
  payId?: string
  /** Transaction of a payment through WeChat. */
  tranId?: string
  /** What the buyer shows to use or collect it. */
  verifyCode?: string
  predictTime?: string
  distributionTime?: string
  deliverAddress?: string
  deliverPhone?: string
  /** "longitude,latitude" of the place where it is collected. */
  location?: string
  receivingAddress?: string
  receivingName?: string
  receivingPhone?: string
  /** Set once the buyer has sent it elsewhere. */
  updateAddressTime?: string
  /** 1: its parcel can be traced. */
  expressType?: Code
  expressName?: string
  expressWebsite?: string
  expressNumber?: string
  orderMoney: Amount
  orderMoneyCoupon?: Amount
  orderFreight?: Amount
  orderDeliveryfee?: Amount
  orderMoneyCouponSys?: Amount
  orderMoneyDeduction?: Amount
  orderMoneyPay: Amount
  orderRemarks?: string
  createTime?: string
  payTime?: string
  deliverTime?: string
  receivingTime?: string
  /** Why the money was asked back. */
  updateRemarks?: string
  deputys?: OrderDeputy[]
}

export interface OrderFilter {
  receivingType?: number
  receivingStatus?: number
  /** 1: only orders that carry a form. */
  orderForm?: 1
}

/** The shopper's orders, the newest first. */
export const getOrderList = (query: PageQuery & OrderFilter) =>
  apiClient.getPage<Order>('order/api/main/list', { data: query })

/** Takes a record's id or an order's number. */
export const getOrderDetail = (id: Order['id']) => apiClient.get<Order>(apiPath`order/api/main/${id}`)

/** A goods line by itself, with what was paid for it. */
export interface PaidLine extends OrderDeputy { deputyMoneyPay?: Amount, storeName?: string }

/** By the line's `id`. */
export const getDeputyGoods = (id: OrderDeputy['id']) => apiClient.get<PaidLine>(apiPath`order/api/main/deputy/${id}`)

type OrderId = Order['orderId']

const masked = { isLoading: true }

export const cancelOrder = (orderId: OrderId) => apiClient.post('order/api/main/cancel', { data: { orderId }, custom: masked })

export const applyOrderRefund = (orderId: OrderId, buyerMsg: string) =>
  apiClient.post(apiPath`order/api/main/refund/${orderId}`, { data: { buyerMsg }, custom: masked })

export const cancelOrderRefund = (orderId: OrderId) => apiClient.delete(apiPath`order/api/main/refund/${orderId}`, { custom: masked })

export const confirmReceipt = (orderId: OrderId) => apiClient.post('order/api/main/receive', { data: { orderId }, custom: masked })

/** Here `orderId` is the id of the record. */
export const updateOrderAddress = (change: { orderId: Order['id'], addressId: string | number }) =>
  apiClient.post('order/api/main/address', { data: change, custom: masked })

/** One station on the way of a parcel. */
export interface TraceEntry { id?: string | number, time: string, ftime: string, status: string }

export interface Travel { expName?: string, number?: string, logo?: string, list?: TraceEntry[] }

export const getExpressInfo = (orderId: OrderId) =>
  apiClient.get<{ travel?: Travel, expressWebsite?: string }>(apiPath`order/api/main/express/${orderId}`)

interface Repayment { payId: string | number, fromType: string, password?: string, bindCardId?: string }

/** Pays an order that was left unpaid. A refusal is a response, too. */
export const repayOrder = (orderId: OrderId, payment: Repayment): Promise<PayResponse> =>
  apiClient.post(apiPath`customer/api/order/repayments/${orderId}`, { data: payment, custom: { getError: true, isLoading: true, showMsg: false } })

/** The proof of a bank transfer; state 0: none has been handed in. */
export const getOfflinePayDetail = (payId: string) =>
  apiClient.get<{ state: number | string, voucherUrl?: string }>(apiPath`order/api/pay/offline/detail/${payId}`, { custom: masked })
