import type { GoodsItem, PageQuery } from './goods'
import type { StoreInfo } from './stores'
import type { Paged } from '@/common/request'
import { apiClient } from '@/common/request'

/** What is marked: 1 a goods, 2 a store. */
export type CollectionKind = 1 | 2

export interface Footprint { id: string, createTime: string, product: GoodsItem }

/** A guest is shown the login page. */
export function collect(data: { targetId: string | number }, kind: CollectionKind) {
  return apiClient.post(`customer/api/collect/${kind}`, { data, custom: { goLogin: true } })
}

/** `targetId` may name several, joined with commas. */
export function uncollect({ targetId }: { targetId: string | number }, kind: CollectionKind) {
  return apiClient.delete(`customer/api/collect/${kind}/${targetId}`, { custom: { goLogin: true } })
}

export const getCollectGoodsList = (data: PageQuery) => apiClient.get<never, Paged<GoodsItem>>('customer/api/collect/1', { data })

export const getCollectStoreList = (data: PageQuery) => apiClient.get<never, Paged<StoreInfo>>('customer/api/collect/2', { data })

export const getFootprintList = (data: PageQuery) => apiClient.get<never, Paged<Footprint>>('customer/api/footprint/list', { data })

export const deleteFootprint = (goodsId: string | number) => apiClient.delete(`customer/api/footprint/${goodsId}`)

export const clearFootprints = () => apiClient.delete('customer/api/footprint/clear')
