import type { StoreInfo } from './stores'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath, jsonHeader } from '@/common/request'

interface CartSku { id: string | number, price: number, stock: number, skuCoverImg: string, productName: string, skuSpec: string }

/** Some pieces of one specification. The server calls it a basket. */
export interface CartLine {
  id: string | number
  basketCount: number
  /** Id of the goods. */
  prodId: string | number
  /** Comma list of the delivery ways: "2" express, "3" flash delivery, "5" self pickup, "6" local delivery. */
  deliveryMode?: string
  productSku: CartSku
  /** JSON text of the goods' filled form; its total is what the form adds to the line. */
  formJson?: string
  /** Price and count as a form wants to know them. */
  deputyMoney?: number
  commodityCount?: number
}

type CartStore = Partial<Pick<StoreInfo, 'id' | 'type' | 'name' | 'logo' | 'hasOwn'>> & { storeHasOwn?: Code }

export interface CartStoreGroup { store: CartStore, baskets: CartLine[] }

export interface CartList {
  /** Lines that can no longer be bought. */
  invalid?: CartLine[]
  /** What the cart's badge shows. */
  productAll?: number
}

export const getBasketList = () => apiClient.get<CartStoreGroup[], CartList>('customer/api/basket/list')

/** Pieces of a specification that the cart holds already join its line. A guest is shown the login page. */
export function addBasket(lines: { skuId: string | number, basketCount: number }[]) {
  return apiClient.post<never>('customer/api/basket', {
    data: lines,
    header: jsonHeader,
    custom: { goLogin: true },
  })
}

/** Gives a line another count or, with `skuId`, another specification, too. */
export function updateCartCount(data: { basketCount: number, skuId?: string | number }, id: CartLine['id']) {
  return apiClient.put<never>(apiPath`customer/api/basket/${id}`, { data })
}

export function deleteBaskets(ids: CartLine['id'][]) {
  return apiClient.delete<never>(apiPath`customer/api/basket/${ids}`, { custom: { isLoading: true } })
}
