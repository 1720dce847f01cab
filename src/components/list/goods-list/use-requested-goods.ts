import type { GoodsListOption } from './options'
import { getGoodsList, getNearbyGoodsList } from '@/common/api/goods'
import { usePagingList } from '@/common/hooks/paging'
import { goodsQuery } from './query'

/** The server's goods, page by page, as the options were when the list was made. */
export function useRequestedGoods(option: GoodsListOption, { isNearby, storeId }: { isNearby: boolean, storeId?: string }) {
  const params = { storeId, ...goodsQuery(option) }
  const pageSize = Number(option.categoryGoodsNumber) || undefined
  return isNearby
    ? usePagingList({ api: getNearbyGoodsList, option: { params }, pageSize })
    : usePagingList({ api: getGoodsList, option: { params }, pageSize })
}
