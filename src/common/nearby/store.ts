import type { GoodsTile, NearbyStore } from '@/common/api/nearby'
import { distanceText } from '@/common/checkout/pickup-hours'
import { minuteOfDay, minutesOf } from '@/common/utils/clock'
import { isCode } from '@/common/utils/code'
import { decimal } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'

/** Open from the minute after its opening time until its closing time, which may lie past midnight. */
export function isStoreOpen({ beginTime, endingTime }: Pick<NearbyStore, 'beginTime' | 'endingTime'>, now: Date) {
  const [opens, closes] = [beginTime, endingTime].map(minutesOf)
  const present = minuteOfDay(now)
  return closes <= opens ? present > opens || present < closes : present > opens && present < closes
}

/** A card shows metres as the server gives them. */
export const cardDistanceText = (metres: number) => Number(metres) > 1000 ? distanceText(metres) : `${metres}m`

export function beerCardsLeft({ beerCardLimit, beerBuyCount }: Pick<NearbyStore, 'beerCardLimit' | 'beerBuyCount'>) {
  return Math.max(0, decimal(beerCardLimit).minus(decimal(beerBuyCount)).toNumber())
}

/** Of these beer cards those that a store's card shows: all, where it sells any. */
export function beersOf({ authCardBeer }: Pick<NearbyStore, 'authCardBeer'>, beerGoods?: GoodsTile[]) {
  return isCode(authCardBeer, 1) ? recordsOf(beerGoods) : []
}

/** Enough of a reviewer's name to tell people apart. Eleven characters are most likely a phone number. */
export function maskNickname(name?: string | null) {
  const characters = Array.from(String(name ?? ''))
  if (characters.length === 11)
    return [...characters.slice(0, 3), '****', ...characters.slice(-4)].join('')
  return characters.length ? `${characters[0]}*${characters.length > 2 ? characters[characters.length - 1] : ''}` : ''
}
