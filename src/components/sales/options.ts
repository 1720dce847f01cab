import type { BlockStyleOptions } from '@/common/decoration'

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

const white = 'rgba(255, 255, 255, 1)'
const grey = 'rgba(179, 179, 179, 1)'

export const defaultOption: SaleOption<never> = {
  goodsType: 1,
  layoutType: 2,
  goodsMargin: 7,
  paddingTop: 10,
  paddingBottom: 10,
  paddingX: 10,
  radiusTop: 5,
  radiusBottom: 5,
  headType: 'color',
  headBackgroundColor: white,
  headTitleTextColor: 'rgba(48, 49, 51, 1)',
  headEndTextColor: grey,
  headMoreTextColor: grey,
}
