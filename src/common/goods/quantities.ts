import type { Goods, GoodsSku } from '@/common/api/goods'
import type { Amount } from '@/common/utils/money'
import { exceeds } from '@/common/utils/money'

/** The minimum order quantity. */
export const leastQuantity = (goods?: Pick<Goods, 'minimumPurchaseQty'>) => Math.max(1, Math.floor(Number(goods?.minimumPurchaseQty) || 0))

/** Keys of the texts that say why a quantity or a purchase cannot be. */
const refusals = {
  noSku: 'classify.请选择商品规格',
  outOfStock: 'classify.商品库存不足',
  overLimit: 'classify.数量超出范围',
} as const

type QuantityRefusal = typeof refusals[keyof typeof refusals]

/** Clamps a quantity between the minimum and what is available; a purchase limit comes before the stock. */
export function correctQuantity(
  wanted: number,
  least: number,
  sku?: Pick<GoodsSku, 'stock'>,
  limit?: Amount,
): { quantity: number, refusal?: QuantityRefusal } {
  if (!sku)
    return { quantity: wanted, refusal: refusals.noSku }
  const quantity = Math.max(least, Math.floor(Number(wanted)) || 0)
  const isOverLimit = exceeds(quantity, limit)
  if (quantity <= sku.stock && !isOverLimit)
    return { quantity }
  return { quantity: Math.max(1, Math.min(sku.stock, isOverLimit ? Number(limit) : sku.stock)), refusal: isOverLimit ? refusals.overLimit : refusals.outOfStock }
}

/** Why this specification cannot be bought at all. */
export function refusalOfPurchase(sku?: Pick<GoodsSku, 'stock'>, least = 1): QuantityRefusal | undefined {
  return !sku ? refusals.noSku : Number(sku.stock) >= least ? undefined : refusals.outOfStock
}
