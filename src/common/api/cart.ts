import { apiClient } from '@/common/request'

export interface CartLine {
  id: string | number
  basketCount: number
  productSku: { price: number, [field: string]: any }
  /** JSON text of the goods' filled form. */
  formJson?: string
  [field: string]: any
}

export interface CartStoreGroup { store: any, baskets: CartLine[] }

export interface CartList { invalid?: CartLine[], productAll?: number }

export const getBasketList = () => apiClient.get<CartStoreGroup[], CartList>('customer/api/basket/list')
