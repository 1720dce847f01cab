import type { BlockStyleOptions } from '@/common/decoration'

export interface BusinessStoreEntry {
  id: string | number
  logo?: string
  name?: string
  /** HTML that the store wrote. */
  description?: string
  licenseAddrDetail?: string
  productCount?: number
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
