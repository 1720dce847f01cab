import type { NearbyStore } from '@/common/api/nearby'
import { distanceText } from '@/common/checkout/pickup-hours'
import { decimal } from '@/common/utils/money'

/** "09:30" as minutes of the day; NaN for what is no time. */
export function minutesOf(time?: string | null) {
  const [, hour, minute] = /^(\d{1,2}):(\d{2})/.exec(time ?? '') ?? []
  return Number(hour) * 60 + Number(minute)
}

/** 570 → "09:30" */
export const clockText = (minutes: number) => [Math.floor(minutes / 60), minutes % 60].map(part => String(part).padStart(2, '0')).join(':')

/** Open from the minute after its opening time until its closing time, which may lie past midnight. */
export function isStoreOpen({ beginTime, endingTime }: Pick<NearbyStore, 'beginTime' | 'endingTime'>, now: Date) {
  const [opens, closes] = [beginTime, endingTime].map(minutesOf)
  const present = now.getHours() * 60 + now.getMinutes()
  return closes <= opens ? present > opens || present < closes : present > opens && present < closes
}

/** A card shows metres as the server gives them. */
export const cardDistanceText = (metres: number) => Number(metres) > 1000 ? distanceText(metres) : `${metres}m`

export function beerCardsLeft({ beerCardLimit, beerBuyCount }: Pick<NearbyStore, 'beerCardLimit' | 'beerBuyCount'>) {
  return Math.max(0, decimal(beerCardLimit).minus(decimal(beerBuyCount)).toNumber())
}

/** Enough of a reviewer's name to tell people apart. Eleven characters are most likely a phone number. */
export function maskNickname(name?: string | null) {
  const characters = Array.from(String(name ?? ''))
  if (characters.length === 11)
    return [...characters.slice(0, 3), '****', ...characters.slice(-4)].join('')
  return characters.length ? `${characters[0]}*${characters.length > 2 ? characters[characters.length - 1] : ''}` : ''
}
