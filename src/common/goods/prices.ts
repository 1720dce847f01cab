import type { BuyingWay } from './activities'
import type { ActivitySkuInfo } from '@/common/api/activities'
import type { Goods, GoodsItem, GoodsSku, LevelPrice } from '@/common/api/goods'
import { isCode, isSet } from '@/common/utils/code'
import { parseJson } from '@/common/utils/json'
import { activityTypes } from './activities'

export interface ShownPrice {
  price: number
  /** The end of a range that begins with `price`. */
  upTo?: number
  /** The price that it replaces, struck through. 0 is shown, too. */
  struck?: number
  /** Key of the text that says why the price is lower, or the name of the buyer's level. */
  reason?: string
  /** What members of each level pay, when this is the price that their levels lower. */
  levels?: LevelPrice[]
}

/** Goods of these areas are exchanged, not bought: their prices have no currency sign. */
export const isExchange = (goods?: Pick<GoodsItem, 'subareaId'>) => ['23', '27'].includes(String(goods?.subareaId))

/** A server's text that holds a list. */
export function listFrom<Item>(text: unknown): Item[] {
  const list = parseJson<Item[]>(text)
  return Array.isArray(list) ? list.filter(Boolean) : []
}

/** What a goods costs a member of this level. */
export function memberPrice(goods: Pick<Goods, 'activity' | 'price' | 'priceScribing'>, levelName?: string): ShownPrice {
  const levels = listFrom<LevelPrice>(goods.activity?.reduction)
  const level = levels.find(entry => entry.levelName === levelName)
  return level
    ? { price: level.levelPrice, struck: goods.price, reason: level.levelName, levels }
    : { price: goods.price, struck: goods.priceScribing ?? undefined, levels }
}

/**
 * What page and purchase sheet show for the chosen specification, as it stands `underActivity`. The server tells the
 * member's price of the goods alone, so it holds for specifications that cost as much as the goods.
 */
export function shownPrice(goods: Goods, sku?: GoodsSku, activity?: ActivitySkuInfo, levelName?: string, way: BuyingWay = 'inGroup'): ShownPrice {
  const { priceMinimum, priceMaximum } = goods
  if (sku && isSet(activity?.type)) {
    const isGroupPrice = isCode(activity?.type, activityTypes.groupBuy) && way === 'inGroup'
    return { price: sku.price, struck: sku.priceScribing, reason: isGroupPrice ? 'goods.groupPrice' : undefined }
  }
  if (isSet(goods.hasWholesalePricing) && priceMinimum && priceMaximum)
    return { price: priceMinimum, upTo: priceMaximum }
  if (sku && Number(sku.price) !== Number(goods.price))
    return { price: sku.price, struck: sku.priceScribing ?? undefined }
  return memberPrice(goods, levelName)
}
