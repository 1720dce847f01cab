import type { Order } from '../orders/order'
import type { World } from '../world'
import { premisesOf } from '../nearby/places'
import { states } from '../orders/order'
import { Refusal } from '../routes'
import { defineState } from '../world'

/** Orders of beer cards, with the store whose quota they count against. */
export const cardSalesOf = defineState(() => [] as { storeId: string, orders: Order[] }[])

/** How many cards a store has sold today, the shopper's own included. A closed order gives its cards back. */
export function beerCardsSold(world: World, storeId: string) {
  const lines = cardSalesOf(world)
    .flatMap(sale => sale.storeId === storeId ? sale.orders : [])
    .flatMap(({ receivingStatus, deputys }) => receivingStatus === states.closed ? [] : deputys)
  return lines.reduce((sold, { commodityCount }) => sold + commodityCount, premisesOf(storeId).beerCards?.[1] ?? 0)
}

export function checkBeerQuota(world: World, storeId: string, count: number) {
  if (beerCardsSold(world, storeId) + count > (premisesOf(storeId).beerCards?.[0] ?? 0))
    throw new Refusal('门店今日酒卡已售罄')
}
