import type { Sku } from '../catalogue/products'
import type { DemoRequest } from '../routes'
import type { World } from '../world'
import { cartEntries } from '../areas/cart'
import { skuById } from '../catalogue/products'
import { stockOf } from '../catalogue/stock'
import { openTeam } from '../catalogue/teams'
import { Refusal } from '../routes'

export interface PurchaseLine {
  sku: Sku
  count: number
  /** The cart line that it comes from. */
  basketId?: string
  /** Bought together with others, in the group of this code or in a new one. */
  team?: { code?: string }
}

/** What someone wants to have, how it should reach them, and what should make it cheaper. */
export interface Purchase {
  lines: PurchaseLine[]
  /** 1 express, 2 self pickup, 3 flash delivery, 4 nothing to deliver, 5 local delivery. */
  receivingType: number
  /** Id of the address that it goes to. */
  receivedId?: string
  /** Ids of the coupons to use; the shop picks the best ones when nothing is said. */
  coupons?: string[]
  shareCode?: string
  /** Strategies of the accounts that pay part of a line, by specification. */
  deductions?: Record<string, string>
}

type Fields = DemoRequest['data']

/** The lines that a request names: one specification, alone or in a group, lines of the cart, or several specifications. */
export const linesAsked = {
  one: (_: World, { skuId, qty }: Fields) => [lineOf(skuId, qty)],
  basket: (world: World, { basketIds }: Fields) => cartEntries(world, basketIds).map(({ id, sku, count }) => ({ sku, count, basketId: String(id) })),
  inTeam: (world: World, { skuId, qty, groupCode }: Fields) => {
    const line = lineOf(skuId, qty)
    if (!line.sku.groupBuy)
      throw new Refusal('该商品不参加拼团')
    if (groupCode)
      openTeam(world, line.sku.product, groupCode)
    return [{ ...line, team: { code: groupCode } }]
  },
  multiple: (_: World, { buys }: Fields) => (JSON.parse(buys || '{}').buys ?? []).map(({ sku, qty }: { sku: string, qty: number }) => lineOf(sku, qty)),
}

export function lineOf(skuId: unknown, count: unknown): PurchaseLine {
  const sku = skuById(skuId)
  if (!sku)
    throw new Refusal('商品不存在')
  return { sku, count: Number(count) }
}

const sumOf = (lines: PurchaseLine[]) => lines.reduce((sum, { count }) => sum + count, 0)

/** Refuses what the shop does not sell in this way. */
export function checkLines(world: World, lines: PurchaseLine[]) {
  if (!lines.length)
    throw new Refusal('请选择要购买的商品')
  for (const { sku, count, team } of lines) {
    const { name, offSale, least = 1, most } = sku.product
    const pieces = sumOf(lines.filter(line => line.sku.product === sku.product))
    if (offSale)
      throw new Refusal('商品已下架')
    if (!Number.isInteger(count) || count < 1)
      throw new Refusal('购买数量不正确')
    if (pieces < least)
      throw new Refusal(`${name} ${least}件起购`)
    if (most && pieces > most)
      throw new Refusal(`${name} 每人限购${most}件`)
    if (sumOf(lines.filter(line => line.sku === sku)) > stockOf(world, sku, !!team))
      throw new Refusal(`${name} 库存不足`)
  }
}
