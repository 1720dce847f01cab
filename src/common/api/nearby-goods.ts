import type { Goods } from './goods'
import type { Amount } from '@/common/utils/money'
import { apiClient } from '@/common/request'

/** One of the sets that a goods consists of. */
export interface GoodsPackage { id: string | number, name?: string, list?: { id: string | number, goods?: string, count?: number | string, price?: Amount }[] }

export interface UsageRules { validTime?: string, usedTime?: string, content?: { id: string | number, content?: string }[] }

/** A goods of a nearby store, as its own page shows it. */
export interface NearbyGoods extends Goods {
  /** Names it in the user's collections. */
  productId?: string
  collectCount?: number
  /** `verifyDetail` is a list of `GoodsPackage`, `verifyRule` the `UsageRules`, both as JSON text. */
  description: Goods['description'] & { verifyDetail?: string, verifyRule?: string }
}

export const getNearbyGoodsDetail = (data: { id: string | number }) =>
  apiClient.get<NearbyGoods>('product/customer/nearby/detail', { data, custom: { auth: false } })
