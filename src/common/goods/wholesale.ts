import type { GoodsSku, WholesaleRule } from '@/common/api/goods'
import { decimal, exceeds, isAmount } from '@/common/utils/money'

/** Pieces asked for, by the id of the specification. */
export type Quantities = Record<string, number>

interface WholesaleSummary {
  /** Specifications with a quantity. */
  kinds: number
  /** Pieces over all specifications: they choose the tier of each. */
  pieces: number
  /** Absent while one of them has no price. */
  money?: number
}

const rulesOf = (sku?: GoodsSku): WholesaleRule[] => sku?.wholesalePricingRules ?? []
const leastOf = (sku?: GoodsSku) => Math.min(...rulesOf(sku).map(rule => Number(rule.minimum)))

export const quantityOf = (quantities: Quantities, id?: GoodsSku['id']) => quantities[id ?? ''] ?? 0

/** The first tier that so many pieces reach. */
export function tierFor(rules: WholesaleRule[], pieces: number) {
  return rules.find(({ minimum, maximum }) => pieces >= minimum && !exceeds(pieces, maximum))
}

export function summarise(skus: GoodsSku[], quantities: Quantities): WholesaleSummary {
  const chosen = skus.filter(sku => quantityOf(quantities, sku.id) > 0)
  const pieces = chosen.reduce((sum, sku) => sum + quantityOf(quantities, sku.id), 0)
  const hasTiers = pieces >= leastOf(skus[0])
  const priceOf = (sku: GoodsSku) => (hasTiers ? tierFor(rulesOf(sku), pieces)?.pricing : undefined) ?? sku.price
  const money = chosen.reduce((sum, sku) => sum.plus(decimal(priceOf(sku)).times(quantityOf(quantities, sku.id))).round(2), decimal(0))
  return { kinds: chosen.length, pieces, money: chosen.map(priceOf).every(isAmount) ? money.toNumber() : undefined }
}

/** Key of the text that says why these quantities cannot be ordered; nothing when they can. */
export function wholesaleRefusal(skus: GoodsSku[], quantities: Quantities) {
  const { pieces } = summarise(skus, quantities)
  if (!pieces)
    return 'classify.qxzsp'
  if (skus.some(sku => !rulesOf(sku).length))
    return 'classify.gsppfsjyc'
  if (pieces < leastOf(skus[0]))
    return 'classify.bdbz'
}
