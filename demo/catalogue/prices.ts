import type { Product, Sku } from './products'
import { roundMoney } from './money'

/** What a member pays of the price, by the name of their level. */
export const levels: Record<string, number> = { 普通会员: 1, 黄金会员: 0.95, 铂金会员: 0.92, 黑金会员: 0.88 }

export interface Purchase {
  /** Pieces of the same goods over all its specifications; they choose the tier. */
  pieces?: number
  /** `levelName` of the buyer. */
  level?: string
  /** Bought in a group rather than alone. */
  inGroup?: boolean
}

/** What one piece costs. An activity takes the place of member and tier prices. */
export function unitPrice(sku: Sku, { pieces = 1, level = '', inGroup = false }: Purchase = {}) {
  if (sku.flash)
    return sku.flash.price
  if (inGroup && sku.groupBuy)
    return sku.groupBuy.price
  const tier = tiersOf(sku).find(({ minimum, maximum }) => pieces >= minimum && (!maximum || pieces <= maximum))
  return tier?.pricing ?? (sku.price === sku.product.price ? levelPrice(sku.product, level) : sku.price)
}

/** What a member pays for the goods. A specification at a price of its own costs everyone the same. */
export function levelPrice({ members, price }: Product, level: string) {
  return members ? roundMoney(price * (levels[level] ?? 1)) : price
}

interface Tier { minimum: number, maximum: number, pricing: number }

/** Tier prices of a specification; a `maximum` of 0 has no end. */
export function tiersOf({ product, price }: Sku): Tier[] {
  const steps = Object.entries(product.tiers ?? {}).map(([minimum, pricing]) => [Number(minimum), pricing])
  return steps.map(([minimum, pricing], i) => ({
    minimum,
    maximum: steps[i + 1] ? steps[i + 1][0] - 1 : 0,
    pricing: roundMoney(pricing + price - product.price),
  }))
}
