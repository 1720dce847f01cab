import type { Goods, GoodsItem, LevelPrice } from '@/common/api/goods'
import { parseJson } from '@/common/utils/json'

export interface ShownPrice {
  price: number
  /** The price that it replaces, struck through. 0 is shown, too. */
  struck?: number
}

/** Goods of these areas are exchanged, not bought: their prices have no currency sign. */
export const isExchange = (goods?: Pick<GoodsItem, 'subareaId'>) => ['23', '27'].includes(String(goods?.subareaId))

/** A server's text that holds a list. */
export function listFrom<Item>(text: unknown): Item[] {
  const list = parseJson<Item[]>(text)
  return Array.isArray(list) ? list.filter(Boolean) : []
}

/** What members of each level pay. */
export const levelPrices = (goods?: Pick<GoodsItem, 'activity'>) => listFrom<LevelPrice>(goods?.activity?.reduction)

/** What a goods costs a member of this level. */
export function memberPrice(goods: Pick<Goods, 'activity' | 'price' | 'priceScribing'>, levelName?: string): ShownPrice {
  const level = levelPrices(goods).find(entry => entry.levelName === levelName)
  return level
    ? { price: Number(level.levelPrice) || 0, struck: goods.price }
    : { price: Number(goods.price) || 0, struck: goods.priceScribing ?? undefined }
}
