import type { GoodsListOption } from './options'
import type { GoodsQuery } from '@/common/api/goods'
import { codeOf, isCode } from '@/common/utils/code'

/** The goods that a block's options ask the server for. */
export function goodsQuery({ goodsType, goodsCategory, subarea, categoryGoodsSort, categoryGoodsSortType }: GoodsListOption): GoodsQuery {
  const sortType = isCode(categoryGoodsSort, 2) ? codeOf(categoryGoodsSortType) : 0
  return {
    categoryId: isCode(goodsType, 2) ? goodsCategory?.id : undefined,
    subareaId: isCode(goodsType, 3) ? subarea?.id : undefined,
    ...sortType > 1 && {
      orderByColumn: sortType === 2 ? 'stockSold' : 'price',
      isAsc: sortType === 3 ? 'asc' : 'desc',
    },
  }
}
