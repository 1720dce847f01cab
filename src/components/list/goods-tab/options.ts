import type { GoodsListOption } from '../goods-list/options'
import { isCode } from '@/common/utils/code'

/** A tab with the goods behind it. */
interface GoodsTabEntry extends Pick<
  GoodsListOption,
  'goodsType' | 'storeType' | 'goodsCategory' | 'subarea' | 'categoryGoodsNumber' | 'categoryGoodsSort' | 'categoryGoodsSortType' | 'goodsList'
> {
  title?: string
}

/** The look of the bar. */
export interface TabBarOption {
  tabList?: GoodsTabEntry[]
  tabBackgroundColor?: string
  tabBorderBottomShow?: boolean
  tabBorderBottomColor?: string
  tabActiveTextColor?: string
  tabTextColor?: string
  /** What lies behind the current tab: 1 a colour, 2 a picture. */
  tabBackground?: number
  tabActiveBackgroundColor?: string
  tabActiveBackgroundImage?: string
  tabItemPaddingX?: number
  tabPaddingTop?: number
  tabPaddingBottom?: number
  tabPaddingX?: number
  tabRadiusTop?: number
  tabRadiusBottom?: number
}

export type GoodsTabOption = GoodsListOption & TabBarOption & {
  /** The goods of a category or an area go on where the page ends. */
  reachBottom?: boolean
}

export const isRequested = ({ goodsType }: GoodsTabEntry) => isCode(goodsType, 2, 3)

/** What the list of a tab is made with: the look that all share, and goods of its own. */
export function listOptionOf(option: GoodsTabOption, tab: GoodsTabEntry): GoodsListOption {
  const { storeType, goodsType, goodsCategory, subarea, categoryGoodsNumber, categoryGoodsSort, categoryGoodsSortType, goodsList } = tab
  return { ...option, storeType, goodsType, goodsCategory, subarea, categoryGoodsNumber, categoryGoodsSort, categoryGoodsSortType, goodsList }
}
