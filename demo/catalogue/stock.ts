import type { World } from '../world'
import type { Product, Sku } from './products'
import { Refusal } from '../routes'
import { defineState } from '../world'
import { skuById } from './products'

/** Pieces that an order takes. A group has a stock of its own. */
interface StockLine { skuId: string, quantity: number, inGroup?: boolean }

/** Pieces that this visitor's orders have taken, by SKU. */
const takenOf = defineState(() => ({ alone: new Map<string, number>(), inGroup: new Map<string, number>() }))

const taken = (world: World, sku: Sku, inGroup: boolean) => takenOf(world)[inGroup ? 'inGroup' : 'alone'].get(sku.id) ?? 0

/** Pieces left for sale. A flash sale sells only what was set aside for it, and so does a group. */
export function stockOf(world: World, sku: Sku, inGroup = false) {
  const offer = sku.flash ?? (inGroup ? sku.groupBuy : undefined)
  const left = offer ? Math.min(sku.stock, offer.stock - offer.sold) : sku.stock
  return Math.max(0, left - taken(world, sku, inGroup))
}

/** Pieces sold, the visitor's own among them. */
export function soldOf(world: World, product: Product) {
  return product.skus.reduce((sum, sku) => sum + taken(world, sku, false) + taken(world, sku, true), product.sold)
}

function move(world: World, lines: StockLine[], direction: 1 | -1) {
  for (const { skuId, quantity, inGroup } of lines) {
    const counts = takenOf(world)[inGroup ? 'inGroup' : 'alone']
    counts.set(skuId, Math.max(0, (counts.get(skuId) ?? 0) + direction * quantity))
  }
}

/** The same SKU may stand on several lines. */
function summed(lines: StockLine[]) {
  const sums = new Map<string, StockLine>()
  for (const { skuId, quantity, inGroup = false } of lines) {
    const key = `${skuId} ${inGroup}`
    sums.set(key, { skuId: String(skuId), quantity: Number(quantity) + (sums.get(key)?.quantity ?? 0), inGroup })
  }
  return [...sums.values()]
}

/** Takes all lines or none. */
export function takeStock(world: World, lines: StockLine[]) {
  const wanted = summed(lines)
  for (const { skuId, quantity, inGroup } of wanted) {
    const sku = skuById(skuId)
    if (!sku || sku.product.offSale)
      throw new Refusal('商品已下架')
    if (!Number.isInteger(quantity) || quantity < 1)
      throw new Refusal('购买数量不正确')
    if (quantity > stockOf(world, sku, inGroup))
      throw new Refusal(`${sku.product.name} 库存不足`)
  }
  move(world, wanted, 1)
}

/** Puts the pieces of a cancelled or refunded order back on the shelf. */
export const giveBackStock = (world: World, lines: StockLine[]) => move(world, summed(lines), -1)
