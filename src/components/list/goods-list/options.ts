import type { GoodsItem } from '@/common/api/goods'
import type { BlockStyleOptions } from '@/common/decoration'

interface GoodsChoice { id?: string | number, name?: string }

/** How the owner of a shop wants its goods to look, and which of them are shown. */
export interface GoodsListOption extends BlockStyleOptions {
  /** 1 those of `goodsList`, 2 a category, 3 an area of the mall. */
  goodsType?: number
  goodsList?: GoodsItem[]
  goodsCategory?: GoodsChoice
  subarea?: GoodsChoice
  /** 2: goods of the stores around the corner. */
  storeType?: number
  /** Goods on a page. */
  categoryGoodsNumber?: number
  /** 1 the server's order, 2 that of the next field: 2 the best sold first, 3 the cheapest, 4 the dearest. */
  categoryGoodsSort?: number
  categoryGoodsSortType?: number
  /** 1 a large picture, 2 a line, 3 two columns of small pictures, 4 two columns, 5 three, 6 a strip, 7 a carousel. */
  layoutType?: number
  /** Something else stands at the head of the first column. */
  isAdvert?: boolean
  titleShow?: boolean
  titleColor?: string
  priceShow?: boolean
  priceColor?: string
  scribeShow?: boolean
  scribeColor?: string
  salesShow?: boolean
  salesColor?: string
  storeShow?: boolean
  explainShow?: boolean
  explainTextColor?: string
  explainBackgroundColor?: string
  buttonShow?: boolean
  /** 1 a word, 2 a plus, 3 a cart, 4 a cart in a circle. */
  buttonType?: number
  buttonText?: string
  buttonTextColor?: string
  buttonRadius?: number
  buttonBackgroundColor?: string
  addIconColor?: string
  addIconBackgroundType?: boolean
  addIconBackgroundColor?: string
  carIconColor?: string
  circularCarIconColor?: string
  circularCarIconBackgroundType?: boolean
  circularCarIconBackgroundColor?: string
  goodsBackgroundColor?: string
  goodsMargin?: number
  goodsRadiusTop?: number
  goodsRadiusBottom?: number
  /** The mark in the corner: 0 none, 1 a word on a shape, else a picture. */
  signType?: number
  signText?: string
  signIconName?: number
  signIconUrl?: string
}
