import type { TimeCard, TimeCardOffer, TimeCardTerms } from '@/common/api/time-cards'
import type { Amount } from '@/common/utils/money'
import { $t, phrase } from '@/common/messages'
import { isCode } from '@/common/utils/code'
import { formatDate } from '@/common/utils/date'
import { decimal, isAmount } from '@/common/utils/money'

export const timeCardStates = { all: 0, expired: 1, used: 2, toUse: 3 } as const

export const isSpent = ({ status }: TimeCard) => isCode(status, timeCardStates.expired, timeCardStates.used)

/** What one use costs with a card, and what that saves against the price without it, where it saves anything. */
function perUsePrices({ price, exchangeSize }: Pick<TimeCardOffer, 'price' | 'exchangeSize'>, usualPrice: Amount) {
  const uses = decimal(exchangeSize)
  if (!isAmount(price) || uses.lte(0))
    return
  const perUse = decimal(price).div(uses).round(2)
  const saving = decimal(usualPrice).minus(perUse).round(2)
  return { perUse: perUse.toFixed(), ...saving.gt(0) && { saving: saving.toFixed(), totalSaving: saving.times(uses).toFixed() } }
}

/** The line below an offer, in two parts: what a use costs, and what is saved. */
export function priceLine(offer: TimeCardOffer, usualPrice: Amount, sign: string): [cost?: string, saving?: string] {
  const prices = perUsePrices(offer, usualPrice)
  if (!prices)
    return []
  const { perUse, saving, totalSaving } = prices
  if (!saving)
    return [$t('booking.perUse', { price: sign + perUse })]
  const [cost, saved = ''] = $t('classify.timeCardTips1').split('-PRICE2-')
  // A "$" in a replacement text would be read as a pattern
  return [cost.replace('-PRICE1-', () => sign + perUse), saved.replace('-PRICE3-', () => sign + saving).replace('-PRICE4-', () => sign + totalSaving)]
}

/** Empty for a card that names no last day. */
export function validityLine({ isEffective, effectiveTime }: TimeCardTerms) {
  if (isCode(isEffective, 1))
    return $t('classify.永久有效')
  return effectiveTime ? phrase(formatDate(effectiveTime, 'yyyy.mm.dd'), $t('classify.前有效')) : ''
}

export function limitLine({ isRf, limitDays, limitNumber }: TimeCardTerms) {
  return isCode(isRf, 1) ? $t('classify.timeCardTips2').replace('-NUMBER1-', String(limitDays ?? '')).replace('-NUMBER2-', String(limitNumber ?? '')) : ''
}

export function usesLine({ exchangeSize, residueSize }: TimeCard) {
  return `${phrase(exchangeSize ?? '', $t('classify.次卡'))} / ${$t('classify.剩余')} ${residueSize ?? ''} ${$t('classify.次')}`
}

/** What a card's face is filled with. */
export interface CardBackground { colour?: string, picture?: string }

export function offerBackground({ colorType, background, backgroundUrl }: TimeCardOffer): CardBackground {
  if (isCode(colorType, 3))
    return { picture: backgroundUrl }
  return { colour: background && isCode(colorType, 2) ? `rgba(${background})` : background }
}

export const cardBackground = ({ background, backgroundUrl }: TimeCard): CardBackground => background ? { colour: background } : { picture: backgroundUrl }
