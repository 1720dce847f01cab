import type { PayFields, PayResponse } from './pay'
import type { PageQuery } from '@/common/request'
import { apiClient, apiPath } from '@/common/request'

/** A sum that was paid at a store's counter. */
export interface StorePaymentRecord {
  id: string
  storeLogo?: string
  /** The caption; `title` where there is none. */
  ruleData?: string
  title?: string
  moneyPay?: number
  payTime?: string
  payName?: string
}

/** `storeSalt` is the owner's invite code. */
export function getStoreOwner(data: { storeId: string }) {
  return apiClient.get<{ storeSalt?: string }>('merchant/customer/store/storeOwner', { data, custom: { auth: false } })
}

export function previewStorePayment(data: { storeId: string, money?: string }) {
  return apiClient.get<{ payMoney?: number }>('customer/api/store/pay/paymentPre', { data })
}

/** The rights that a payment is expected to earn. */
export function getEstimatedRights(data: { storeId: string, money: string }) {
  return apiClient.get<number>('customer/api/rights/estimate', { data: { ...data, eventMode: 'STORE_PAYMENT' }, custom: { auth: false } })
}

export function payStore(storeId: string, data: PayFields & { money: string }) {
  return apiClient.post<unknown, PayResponse>(apiPath`customer/api/store/pay/money/${storeId}`, { data })
}

/** `orderId` is the payment's code; `photos` are joined by commas. */
export function evaluateStorePayment(data: { orderId?: string, score: number, content?: string, photos?: string }) {
  return apiClient.post('product/customer/nearby/evaluate/add', { data, custom: { isLoading: true } })
}

/** Between two days. `count` and `moneyPay` sum up the whole period. */
export function getStorePayDetailList(data: PageQuery & { startTime?: string, endTime?: string }) {
  return apiClient.getPage<StorePaymentRecord, { count?: number, moneyPay?: number }>('customer/api/store/pay/list', { data })
}
