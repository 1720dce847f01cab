import type { PayFields, PayResponse } from './pay'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath } from '@/common/request'

/** An account of the shopper that may pay part of a goods line. */
export interface DeductionOption {
  id: number | string
  /** Kind of the account. */
  strategy: string
  name: string
  icon: string
  /** What it takes, in the account's own unit … */
  floatingMoney: number
  /** … and in money. 0 or absent: the account cannot cover it. */
  deductMoney?: number
  check?: boolean
}

/** A coupon that the shopper could use for this order. */
export interface OrderCoupon {
  id: number | string
  /** 1 an amount off, 2 a discount in tenths, otherwise a percentage. */
  couponType: Code
  /** What it takes off. */
  money: number
  /** Least amount that it asks for. */
  minPoint?: number
  discountScale?: number
  /** Amount of the goods that it counts for … */
  moneyAll: number
  /** … and their pictures. */
  productUrls?: string[] | string
  storeLogo?: string
  storeName?: string
  check?: boolean
}

/** Some pieces of one specification in an order that is being made. */
export interface OrderLine {
  prodId?: number | string
  commodityId: number | string
  commoditySpecId: number | string
  commodityName: string
  commodityUrl: string
  commoditySpecName: string
  commodityCount: number
  /** Price of one piece. */
  deputyMoney: number
  /** What accounts of the shopper pay of the line. */
  deputyMoneyDeduction?: number
  params?: { deductionStrategy?: DeductionOption[] }
  /** The form that the buyer filled in, as JSON text. */
  formJson?: string
  basketId?: number | string
  /** The chosen way of delivery reaches it. */
  isFlash?: Code
  /** Most pieces that flash delivery takes; none without a number. */
  flashDeliveryLimit?: number
  /** 3 a liquor card; 4 and 5 are sold by a referrer and handed out by a service store. */
  productType?: Code
  /** 2: the shop needs a phone number instead of an address. */
  type?: Code
}

/** What one store sells in an order. */
export interface OrderGroup {
  id: number | string
  storeId: number | string
  storeName: string
  storeLogo: string
  storeHasOwn?: Code
  hasOwn?: Code
  /** 2 is a store around the corner. */
  type?: Code
  /** `DeliveryConfig` as JSON text; absent when the store's couriers do not go there. */
  fig?: string
  orderMoney: number
  orderDeliveryfee?: number
  orderMoneyCoupon?: number
  params?: { coupon?: { couponList?: OrderCoupon[] } }
  deputys: OrderLine[]
}

/** An order with its price, before it is made. */
export interface OrderPreview {
  orderVos: OrderGroup[]
  money: number
  moneyDis: number
  couponMoney: number
  moneyDeduction: number
  freight: number
  deliveryfee: number
  payMoney: number
  /** Codes of the ways in which it can reach the buyer. */
  deliveryModes?: string[]
  /** The group that the buyer joins with it. */
  orderGroup?: GroupInfo
}

/** What someone wants to buy, as the page was asked for it. */
export interface PurchaseQuery {
  /** "1" one specification, "2" lines of the cart, anything else several specifications. */
  type?: string | number
  skuId?: string
  qty?: string | number
  basketIds?: string
  /** JSON text `{ buys: [{ qty, sku }] }`. */
  buys?: string
  liveUserId?: string
  liveCode?: string
  bsid?: string
  subareaId?: string
}

/** What the buyer has chosen besides the goods. Without coupon ids the shop may choose. */
export interface PriceChoices {
  couponId?: string
  couponShareCode?: string
  /** JSON text: strategies joined with commas, by specification. */
  deductionStrategy?: string
}

export interface PricedOrder {
  order: OrderPreview
  /** Coupons of the platform. */
  coupon?: OrderCoupon[]
  /** Whether accounts may pay part of a line ("Y"), and whether only one of them ("N"). */
  deduction?: { deductionOpen: 'Y' | 'N', deductionType: string }
}

const kindOf = (type: PurchaseQuery['type']) => ({ 1: 'one', 2: 'basket' } as Record<string, string>)[String(type)] ?? 'multiple'

const quiet = { showMsg: false }

/** What the goods cost when they go this way. */
export function previewOrder({ type, ...purchase }: PurchaseQuery, choices: { receivingType: number, receivedId?: string | number, couponShareCode?: string }) {
  return apiClient.post<OrderPreview>(apiPath`customer/api/order/create/${kindOf(type)}/pre`, { data: { ...purchase, ...choices }, custom: quiet })
}

/** Prices a preview again, with the buyer's choices. */
export function queryOrderActivity(preview: string, choices: PriceChoices) {
  return apiClient.post<PricedOrder>('customer/api/order/query/activity', { data: { data: preview, ...choices }, custom: quiet })
}

export type OrderFields = PurchaseQuery & PriceChoices & PayFields & {
  receivingType: number
  receivedId?: string | number
  [field: string]: unknown
}

/** Makes the order. A refusal is a response, too. */
export function createOrder({ type, ...fields }: OrderFields): Promise<PayResponse> {
  return apiClient.post(apiPath`customer/api/order/create/${kindOf(type)}`, { data: fields, custom: { getError: true, isLoading: true, showMsg: false } })
}

/** Shoppers who buy something together. */
export interface GroupInfo {
  /** Members that it needs … */
  groupNum: number
  /** … and has. */
  nowNum: number
  /** Their pictures, the leader's first. Some have none. */
  headUrls: string[]
}

/** One specification, bought in a group. */
export interface GroupPurchase {
  skuId?: string
  qty?: string | number
  /** The group to join; without it a new one is opened. */
  groupCode?: string
  /** Delivery code, as the goods have it. */
  receivingType?: string | number
}

export function previewGroupOrderOne(data: GroupPurchase & { receivedId?: string | number }) {
  return apiClient.post<OrderPreview>('customer/api/order/group/create/one/pre', { data, custom: quiet })
}

/** A refusal is told, and rejects. */
export function createGroupOrder(
  data: GroupPurchase & PayFields & { receivedId?: string | number, remark?: string, [field: string]: unknown },
): Promise<PayResponse> {
  return apiClient.post('customer/api/order/group/create', { data })
}

/** A counter where an order can be collected. */
export interface SelfPickupPoint {
  id: string | number
  storeId: string | number
  name: string
  /** Metres. */
  distance: number
  /** "09:00-21:00" */
  businessHours?: string
  detailedAddress: string
  /** "longitude,latitude" */
  location?: string
  labelName?: string
  labelBackgroundColor?: string
  labelTextColor?: string
}

/** The points of a store, the nearest to `location` ("longitude,latitude") first. */
export function getSelfPickupPoints(query: { storeId?: string | number, location: string, key?: string }) {
  return apiClient.get<SelfPickupPoint[]>('customer/api/store/pickup/points', {
    data: { storeId: query.storeId, key: query.key },
    params: { location: query.location },
  })
}

export const checkCouponShareCode = (couponShareCode: string) => apiClient.get('customer/api/coupon/share/check', { data: { couponShareCode } })

/** The id of the coupon that a code is good for. */
export const getShareCoupon = (data: { couponShareCode: string }) => apiClient.get<string | number>('customer/api/coupon/share/receive', { data })

/** How many points are worth one unit of money. */
export const getTokenPrice = () => apiClient.get<{ currentPrice?: number, increaseRatio?: number }>('customer/api/token/price')
