import type { FlashSaleGoods } from '@/common/api/activities'
import type { BlockStyleOptions } from '@/common/decoration'
import { placeholderName } from '@/common/decoration'
import { awaitedPicture } from '@/components/base/load-image/awaited-picture'

/** How the owner of a shop presents the goods of an activity. */
export interface SaleOption<Goods> extends BlockStyleOptions {
  /** 2 those of `goodsList`, else the server's. */
  goodsType?: number
  goodsList?: Goods[]
  /** How many of the server's. */
  goodsNumber?: number
  /** 2 one goods in a line. */
  layoutType?: number
  /** The small label on each picture. */
  buttonShow?: boolean
  buttonText?: string
  buttonTextColor?: string
  buttonBackgroundColor?: string
  goodsBackgroundColor?: string
  goodsMargin?: number
  /** "color", or else the picture. */
  headType?: string
  headBackgroundColor?: string
  headImage?: string
  headTitleText?: string
  headTitleTextColor?: string
  headEndTextColor?: string
  headMoreTextColor?: string
}

/** Holds the room of an offer that has not come yet. */
export const salePlaceholder: FlashSaleGoods = {
  id: '',
  productId: '',
  skuId: '',
  productName: placeholderName,
  coverImg: awaitedPicture,
  price: 0,
  stock: 1,
  buyStock: 0,
}
