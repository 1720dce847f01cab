import type { PayFields, PayResponse } from './pay'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient, apiPath } from '@/common/request'

/** Stock that is sold, and stays in the platform's warehouse. */
export interface Repertory { coverUrl?: string, title?: string, price?: Amount }

export interface RepertoryOrder {
  /** Also the number of the order. */
  paycode: string
  /** 0 unpaid, 1 paid. */
  state?: Code
  repertoryId?: string | number
  commodityPhoto?: string
  commodityName?: string
  commodityPrice?: Amount
  commodityQty?: number
  payMoney?: Amount
  createTime?: string
  payTime?: string
  deliverTime?: string
  receivingTime?: string
}

/** What is bought, in the words of the link that leads to the purchase. */
export interface RepertoryQuery { qty?: string }

export const previewRepertoryOrder = (query: RepertoryQuery) =>
  apiClient.post<never, { repertory?: Repertory, payMoney?: Amount }>('customer/api/repertory/buy/pre', { data: query })

/** A refusal is a response, too. A link has no say in how it is paid. */
export const buyRepertory = (query: RepertoryQuery, { payId, fromType, payword, bindCardId }: PayFields): Promise<PayResponse> =>
  apiClient.post('customer/api/repertory/buy', {
    data: { ...query, payId, fromType, payword, bindCardId },
    custom: { getError: true, isLoading: true, showMsg: false },
  })

export const getRepertoryOrderDetail = (id: string) => apiClient.get<RepertoryOrder>(apiPath`customer/api/repertory/order/detail/${id}`)

export const cancelRepertoryPay = (paycode: string) => apiClient.post(apiPath`customer/api/repertory/cancel/pay/${paycode}`, { custom: { isLoading: true } })

export const repayRepertory = (data: PayFields & { paycode: string }): Promise<PayResponse> =>
  apiClient.post('customer/api/repertory/re/pay', { data, custom: { isLoading: true } })
