import type { OrderDeputy } from './orders'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient, apiPath } from '@/common/request'

/** Money asked back for one goods line. Its codes stand in common/orders/refunds. */
export interface Refund {
  refundId: string | number
  /** The number that the buyer knows. */
  refundSn?: string
  applyType?: Code
  refundSts?: Code
  returnMoneySts?: Code
  buyerMsg?: string
  refundAmount?: Amount
  createTime?: string
  /** When it was withdrawn or refused … */
  handelTime?: string
  /** … and why it was refused. */
  refundExplain?: string
  /** When the money went back. */
  refundTime?: string
  /** The account that the money goes back to. */
  payTypeName?: string
  /** The parcel in which the goods were sent back. A return that was refused has its tracking number in `expressNo`. */
  expressName?: string
  expressWebsite?: string
  expressNumber?: string
  expressNo?: string
  /** Where the goods are sent back to. */
  receivingName?: string
  receivingPhone?: string
  receivingAddress?: string
  storeId?: string | number
  params?: { deputy?: OrderDeputy, store?: { type?: Code } }
}

interface RefundApplication {
  deputyId?: string
  applyType: number
  buyerMsg: string
  buyerExplain: string
  /** URLs joined by commas. */
  photoFiles?: string
}

export interface Carrier { id: string | number, name: string }

type RefundId = Refund['refundId']

const masked = { isLoading: true }

export const getRefundList = (query: PageQuery) => apiClient.getPage<Refund>('order/api/order/refund/list', { data: query })

export const getRefundDetail = (id: RefundId) => apiClient.get<Refund>(apiPath`order/api/order/refund/${id}`)

export const applyForRefund = (data: RefundApplication) => apiClient.post('order/api/order/refund/applyForRefund', { data, custom: masked })

export const cancelRefund = (refundId: RefundId) => apiClient.post('order/api/order/refund/cancel', { data: { refundId }, custom: masked })

export const submitRefundExpress = (data: { refundId: RefundId, expressNumber: string, expressId: Carrier['id'] }) =>
  apiClient.post('order/api/order/refund/submitExpress', { data, custom: masked })

export const getExpressCompanyList = () => apiClient.get<Carrier[]>('system/api/basics/list', { custom: { auth: false } })
