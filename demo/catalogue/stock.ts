import type { World } from '../world'
import type { Product, Sku } from './products'
import { Refusal } from '../routes'
import { defineState } from '../world'
import { skuById } from './products'

export interface StockLine { skuId: string, quantity: number }

/** Pieces that this visitor's orders have taken, by SKU. */
const takenOf = defineState(() => new Map<string, number>())

/** Pieces left for sale. An activity sells only what was set aside for it. */
export function stockOf(world: World, sku: Sku) {
  const offer = sku.flash ?? sku.groupBuy
  const left = Math.min(sku.stock, offer ? offer.stock - offer.sold : Infinity)
  return Math.max(0, left - (takenOf(world).get(sku.id) ?? 0))
}

/** Pieces sold, the visitor's own among them. */
export function soldOf(world: World, product: Product) {
  return product.skus.reduce((sum, sku) => sum + (takenOf(world).get(sku.id) ?? 0), product.sold)
}

/** Takes all lines or none. */
export function takeStock(world: World, lines: StockLine[]) {
  const wanted = new Map<string, number>()
  for (const { skuId, quantity } of lines)
    wanted.set(String(skuId), (wanted.get(String(skuId)) ?? 0) + Number(quantity))

  for (const [skuId, quantity] of wanted) {
    const sku = skuById(skuId)
    if (!sku || sku.product.offSale)
      throw new Refusal('商品已下架')
    if (!Number.isInteger(quantity) || quantity < 1)
      throw new Refusal('购买数量不正确')
    if (quantity > stockOf(world, sku))
      throw new Refusal(`${sku.product.name} 库存不足`)
  }
  move(world, wanted, 1)
}

/** Puts the pieces of a cancelled or refunded order back on the shelf. */
export function giveBackStock(world: World, lines: StockLine[]) {
  for (const { skuId, quantity } of lines)
    move(world, new Map([[String(skuId), Number(quantity)]]), -1)
}

function move(world: World, lines: Map<string, number>, direction: 1 | -1) {
  const taken = takenOf(world)
  for (const [skuId, quantity] of lines)
    taken.set(skuId, Math.max(0, (taken.get(skuId) ?? 0) + direction * quantity))
}
