/*
 * Keeps, for each world, the shopper's favourites and the goods looked at. Both lists have the
 * latest first and hold an item once, as adding drops a former entry before the new one goes in
 * front. A removal replaces the list instead of changing it in place, so read it anew from the
 * state.
 */
import type { World } from '../world'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { productById } from './products'
import { storeById } from './stores'
import { dateTime, dayMs } from './time'

/** 1 goods, 2 stores: the numbers that the app sends. */
export type CollectionKind = '1' | '2'

/** Favourites by kind, the latest first. */
export const collectionsOf = defineState((world): Record<CollectionKind, string[]> =>
  isNewcomer(world) ? { 1: [], 2: [] } : { 1: ['3001', '6001', '1002', '7002'], 2: ['1', '5', '21'] })

export const hasCollected = (world: World, kind: CollectionKind, id: string) => collectionsOf(world)[kind].includes(id) ? 1 : 0

export function collect(world: World, kind: CollectionKind, id: string) {
  // Only adding checks that the item exists; `uncollect` passes over unknown ids.
  if (!(kind === '1' ? productById(id) : storeById(id)))
    throw new Refusal('收藏的内容不存在')
  uncollect(world, kind, [id])
  collectionsOf(world)[kind].unshift(id)
}

export function uncollect(world: World, kind: CollectionKind, ids: string[]) {
  const collections = collectionsOf(world)
  collections[kind] = collections[kind].filter(id => !ids.includes(id))
}

interface Footprint { id: string, productId: string, day: string }

/**
 * A row for each day, yesterday first: 3002 was seen one day ago, 6003 two, 3007 three.
 */
const seen = [['3002', '5001', '2009', '1001'], ['6003', '7004', '2001', '4001', '8001'], ['3007', '1007', '5003', '2008', '6005']]

/**
 * The id follows from the product, 93002 for 3002, and stays unique as long as each product has
 * one footprint.
 */
const footprint = (productId: string, daysAgo = 0): Footprint =>
  ({ id: `9${productId}`, productId, day: dateTime(Date.now() - daysAgo * dayMs).slice(0, 10) })

/** Goods the shopper looked at, the latest first, one footprint for each. */
export const footprintsOf = defineState(world => ({
  list: (isNewcomer(world) ? [] : seen).flatMap((ids, index) => ids.map(productId => footprint(productId, index + 1))),
}))

export function leaveFootprint(world: World, productId: string) {
  const footprints = footprintsOf(world)
  footprints.list = [footprint(productId), ...footprints.list.filter(one => one.productId !== productId)]
}
