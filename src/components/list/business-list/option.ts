import type { GoodsItem } from '@/common/api/goods'
import type { BlockStyleOptions } from '@/common/decoration'

export interface BusinessStoreEntry {
  id: string | number
  logo?: string
  name?: string
  /** HTML that the store wrote. */
  description?: string
  licenseAddrDetail?: string
  productCount?: number
  /** Goods to show below the store. */
  goodsList?: GoodsItem[]
}

export interface BusinessListOption extends BlockStyleOptions {
  /** 1 cards with an address, anything else a line above the store's goods. */
  layoutType?: number
  storeList?: BusinessStoreEntry[]
  btnText?: string
  showLogo?: boolean
  showStroreName?: boolean
  showStoreScrib?: boolean
  showStoreAddr?: boolean
  showStoreCellCount?: boolean
  goodsNameColor?: string
  goodsPricebColor?: string
  btnFColor?: string
  btnBgColor?: string
  btnBorderColor?: string
  /** 1 the button opens the store, anything else follows it. */
  linkType?: number
  btnRadius?: number
  componentBgColor?: string
  titleColor?: string
  scribeColor?: string
  addrColor?: string
  storeMargin?: number
}

const red = 'rgba(245, 34, 45, 1)'
const white = 'rgba(255, 255, 255, 1)'

export const defaultOption: BusinessListOption = {
  layoutType: 1,
  showLogo: true,
  showStroreName: true,
  showStoreScrib: true,
  showStoreAddr: true,
  showStoreCellCount: true,
  goodsNameColor: 'rgba(96, 98, 102, 1)',
  goodsPricebColor: red,
  btnFColor: white,
  btnBgColor: red,
  btnBorderColor: red,
  linkType: 1,
  btnRadius: 12,
  componentBgColor: white,
  titleColor: 'rgba(48, 49, 51, 1)',
  scribeColor: 'rgba(192, 196, 204, 1)',
  addrColor: 'rgba(144, 147, 153, 1)',
  storeMargin: 10,
  paddingTop: 10,
  paddingBottom: 10,
  paddingX: 10,
}
