import type { CartLine } from '@/common/api/cart'
import { deliveryCodes } from '@/common/goods'

const stockOf = (line: CartLine) => Number(line.productSku?.stock)

export const isSoldOut = (line: CartLine) => stockOf(line) === 0

/** More pieces than the shop has. */
export const isShort = (line: CartLine) => line.basketCount > stockOf(line)

/** The lines that can go into an order. */
export const settleIds = (lines: CartLine[]) => lines.filter(line => stockOf(line) > 0).map(line => line.id)

const { flash, local, selfPickup, express } = deliveryCodes

/** The way of delivery that the order starts with: the quickest that any of the lines offers. */
export function deliveryFor(lines: CartLine[]) {
  const offered = lines.flatMap(line => String(line.deliveryMode ?? '').split(','))
  return [flash, local, selfPickup, express].find(code => offered.includes(code))
}

type Ticked = Map<CartLine['id'], CartLine>

/** Ticks the lines that aren't ticked or, when all are, none. */
export function toggled(ticked: Ticked, lines: CartLine[], areTicked = lines.every(line => ticked.has(line.id))): Ticked {
  const ids = lines.map(line => line.id)
  return areTicked
    ? new Map([...ticked].filter(([id]) => !ids.includes(id)))
    : new Map([...ticked, ...lines.map(line => [line.id, line] as const)])
}
