/*
 * Lists the beer gifts of a world and finds one that can still be claimed. Gifts come from two
 * sources: fixed past records, and negative transfers out of the cellar account, which are read
 * from the wallet's movements on each call.
 */
import type { BeerGift } from '../../src/common/api/beer'
import type { Known } from '../records'
import type { World } from '../world'
import { typeIdOf } from '../account/kinds'
import { movementsOf } from '../account/wallet'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { daysAgo } from './ground'

export const giftStates = { waiting: 0, claimed: 1, expired: 2 }

type Gift = Known<BeerGift, { status: number, cost: number, createTime: string }> & { shareUrl?: string }

const pastGiftsOf = defineState((world): Gift[] => isNewcomer(world)
  ? []
  : [
      { id: 3, paycode: 'GF8803', status: giftStates.waiting, cost: 30, createTime: daysAgo(4), expiredTime: daysAgo(-3) },
      { id: 2, paycode: 'GF8802', status: giftStates.claimed, cost: 50, createTime: daysAgo(8), expiredTime: daysAgo(1), claimUserName: '13900002210', updateTime: daysAgo(7) },
      { id: 1, paycode: 'GF8801', status: giftStates.expired, cost: 20, createTime: daysAgo(21), expiredTime: daysAgo(14) },
    ])

/** The newest first. Cellar money that was given to an account is a gift that was claimed at once. */
export function giftsOf(world: World): Gift[] {
  // A movement of -50 becomes a gift of 50. Its receiver is the last word of the remark, so the
  // wording of that remark matters here.
  const given = movementsOf(world)
    .filter(({ strategy, typeid, cost }) => strategy === 'jiujiao' && typeid === typeIdOf('transfer') && cost < 0)
    .map(({ id, cost, createTime, remark }) => (
      { id, paycode: `GF${id}`, status: giftStates.claimed, cost: -cost, createTime, updateTime: createTime, claimUserName: remark.split(' ').pop() }
    ))
  // The reversal puts the newest first if the movements come oldest first. It works on the new
  // array from map, not on the wallet's own.
  return [...given.reverse(), ...pastGiftsOf(world)]
}

/**
 * Gifts made from transfers count as claimed, so they are found but refused.
 */
export function giftAsked(world: World, paycode: unknown) {
  const gift = giftsOf(world).find(gift => gift.paycode === paycode)
  if (!gift)
    throw new Refusal('赠送记录不存在')
  if (gift.status !== giftStates.waiting)
    throw new Refusal('该赠送已领取或已过期')
  return gift
}
