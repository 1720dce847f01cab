import type { GoodsItem } from './goods'
import type { StoreInfo } from './stores'
import type { PageQuery } from '@/common/request'
import { apiClient, apiPath } from '@/common/request'

/** What is marked: 1 a goods, 2 a store. */
type CollectionKind = 1 | 2

/** A guest is shown the login page. */
export function collect(data: { targetId: string | number }, kind: CollectionKind) {
  return apiClient.post(apiPath`customer/api/collect/${kind}`, { data, custom: { goLogin: true } })
}

/** `targetId` may name several, joined with commas. */
export function uncollect({ targetId }: { targetId: string | number }, kind: CollectionKind) {
  return apiClient.delete(apiPath`customer/api/collect/${kind}/${targetId}`, { custom: { goLogin: true } })
}

export type KeptGoods = Pick<GoodsItem, 'id' | 'name' | 'coverImg' | 'price'>

export const getCollectGoodsList = (data: PageQuery) => apiClient.getPage<KeptGoods>('customer/api/collect/1', { data })

export const getCollectStoreList = (data: PageQuery) => apiClient.getPage<StoreInfo>('customer/api/collect/2', { data })

/** Goods that the user has looked at. */
export interface FootprintRecord { id: string, createTime: string, product?: KeptGoods | null }

export const getFootprintList = (data: PageQuery) => apiClient.getPage<FootprintRecord>('customer/api/footprint/list', { data })

/** By the id of the goods, not of the footprint. */
export const deleteFootprint = (goodsId: string) => apiClient.delete(apiPath`customer/api/footprint/${goodsId}`)

export const clearFootprints = () => apiClient.delete('customer/api/footprint/clear')
