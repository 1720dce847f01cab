import type { GoodsListOption } from './options'
import type { GoodsQuery } from '@/common/api/goods'
import { getGoodsList, getNearbyGoodsList, getRecommendGoodsList } from '@/common/api/goods'
import { usePagingList } from '@/common/hooks/paging'
import { goodsQuery } from './query'

interface Source {
  isNearby: boolean
  isRecommended: boolean
  storeId?: string
}

/** The server's goods, page by page, as the options were when the list was made. */
export function useRequestedGoods(option: GoodsListOption, { isNearby, isRecommended, storeId }: Source) {
  const params: GoodsQuery | undefined = isRecommended ? undefined : { storeId, ...goodsQuery(option) }
  return usePagingList({
    api: isRecommended ? getRecommendGoodsList : isNearby ? getNearbyGoodsList : getGoodsList,
    option: { params },
    pageSize: Number(option.categoryGoodsNumber) || undefined,
  })
}
