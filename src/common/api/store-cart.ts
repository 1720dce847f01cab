import type { PaidLine } from './orders'
import type { PayFields, PayResponse } from './pay'
import { apiClient, apiPath } from '@/common/request'

type Id = string | number

/** A line of the cart that a user has at one store, apart from the mall's. */
export interface OfflineBasketLine {
  skuId: Id
  basketCount: number
  params?: { sku?: { price?: number, skuCoverImg?: string, skuSpec?: string, productName?: string } }
}

export interface OfflineOrderPreview {
  /** `deputyMoneyPay` is the price of a whole line. */
  deputys?: (Partial<PaidLine> & Required<Pick<PaidLine, 'commoditySpecId' | 'commodityCount'>>)[]
  /** Counts for a delivery only. */
  orderFreight?: number
  orderMoneyDis?: number
  storeName?: string
  /** The store's address, its hours, and its "longitude,latitude". */
  deliverAddress?: string
  beginTime?: string
  endingTime?: string
  location?: string
}

interface Count { skuId: Id, basketCount: number }

/** `productAll` counts the pieces. */
export function getOfflineBasketList(storeId: string) {
  return apiClient.get<OfflineBasketLine[], { productAll?: number }>(apiPath`customer/api/basket/offline/list/${storeId}`)
}

export const addOfflineBasket = (data: Count) => apiClient.post('customer/api/basket/offline', { data })

export const updateOfflineBasket = (data: Count) => apiClient.post('customer/api/basket/offline/count', { data })

export const removeOfflineBasket = (skuId: Id) => apiClient.post('customer/api/basket/offline/remove', { data: { skuId } })

export const clearOfflineBasket = (storeId: string) => apiClient.delete(apiPath`customer/api/basket/offline/clear/${storeId}`)

/** `today` is the server's present time, `tomorrow` the day after. */
export function previewOfflineOrder(data: { storeId: string, receivedId?: Id }) {
  return apiClient.post<{ orderVos?: OfflineOrderPreview[] }, { today?: string, tomorrow?: string }>('customer/api/offline/order/create/basket/pre', { data })
}

/** `receivingType`: 1 delivery, 2 pick-up. */
export function createOfflineOrder(data: PayFields & { storeId: string, remark: string, receivedId?: Id, receivingType: number, predictTime: string }) {
  return apiClient.post<unknown, PayResponse>('customer/api/offline/order/create/basket', { data })
}
