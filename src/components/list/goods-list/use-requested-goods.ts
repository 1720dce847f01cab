import type { GoodsListOption } from './options'
import type { GoodsQuery } from '@/common/api/goods'
import { getGoodsList, getNearbyGoodsList, getRecommendGoodsList } from '@/common/api/goods'
import { usePagingList } from '@/common/hooks/paging'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { goodsQuery } from './query'

interface Source {
  isNearby: boolean
  isRecommended: boolean
  storeId?: string
}

/** The server's goods, page by page, as the options were when the list was made. */
export function useRequestedGoods(option: GoodsListOption, { isNearby, isRecommended, storeId }: Source) {
  const retryOnReturn = useRetryOnReturn(retry)
  const getGoods = isRecommended ? getRecommendGoodsList : isNearby ? getNearbyGoodsList : getGoodsList

  const goods = usePagingList({
    async api(query: GoodsQuery) {
      try {
        return await getGoods(query)
      }
      catch (reason) {
        retryOnReturn(reason)
        throw reason
      }
    },
    option: { params: isRecommended ? undefined : { storeId, ...goodsQuery(option) } },
    pageSize: Number(option.categoryGoodsNumber) || undefined,
  })

  function retry() {
    return goods.handleQueryPage()
  }

  return goods
}
