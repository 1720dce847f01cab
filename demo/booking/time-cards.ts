/*
 * Builds the offers of cards that pay for several services, keeps the cards a shopper holds and
 * tells how much each can still pay for. The offers are computed once, when the module loads; held
 * cards belong to a world and point at their offer. What is left on a card and its status are not
 * stored but derived at each call from `uses` and `until`. The booking code asks `usesFor` first
 * and then writes to `uses` itself, so nothing here checks the entries that it adds.
 */
import type { TimeCard, TimeCardOffer } from '../../src/common/api/time-cards'
import type { Plain } from '../../src/common/utils/code'
import type { Sku } from '../catalogue/products'
import type { World } from '../world'
import { storeById, stores } from '../catalogue/stores'
import { dayMs, hoursFromNow } from '../catalogue/time'
import { poster } from '../decoration/posters'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { servicesOf } from './services'

interface Offer {
  id: string
  storeId: string
  headline: string
  price: number
  exchangeSize: number
  /** Days from its purchase; without end when absent. */
  validDays?: number
  limit?: Required<Pick<TimeCardOffer, 'limitDays' | 'limitNumber'>>
  /** The goods that it pays for; all services of its store when absent. */
  only?: string
  /** It is still held, but sold no longer. */
  isWithdrawn?: boolean
  /**
   * With `colorType` '2' the background is bare numbers, which `cardRecord` wraps as
   * rgba(214,84,38,1); `offerRecords` passes them on as they are.
   */
  look: Pick<Plain<TimeCardOffer>, 'colorType' | 'background' | 'backgroundUrl'>
}

const backgroundUrl = poster('time-card', 690, 280, { ground: ['#4f7df0', '#2a3f9d'], art: [['bubbles', 74, 42, 52]] })

/** Cards that the laundry no longer sells. */
const formerOffer = { storeId: '23', only: '9007', isWithdrawn: true }

const offers: Offer[] = [
  ...stores.filter(({ id }) => servicesOf(id).length).flatMap(({ id: storeId }): Offer[] => {
    // Stores without services were filtered out above, as the minimum of nothing is Infinity. Both
    // prices follow from the cheapest service: at 30, the card for five costs 142, which is 142.5
    // rounded down.
    const cheapest = Math.min(...servicesOf(storeId).map(({ price }) => price))
    return [
      {
        id: `${storeId}05`,
        storeId,
        headline: '全店通用 5 次卡',
        price: Math.floor(cheapest * 4.75),
        exchangeSize: 5,
        validDays: 180,
        look: { colorType: '2', background: '214,84,38,1' },
      },
      {
        id: `${storeId}12`,
        storeId,
        headline: '全店通用 12 次畅享卡',
        price: Math.floor(cheapest * 10.7),
        exchangeSize: 12,
        limit: { limitDays: 7, limitNumber: 2 },
        look: { colorType: '3', backgroundUrl },
      },
    ]
  }),
  { ...formerOffer, id: '2391', headline: '球鞋清洗 6 次卡', price: 108, exchangeSize: 6, validDays: 365, look: { colorType: '1', background: '#1f8a70' } },
  { ...formerOffer, id: '2392', headline: '开业体验 2 次卡', price: 29.9, exchangeSize: 2, validDays: 90, look: { colorType: '1', background: '#7a5cc9' } },
]

export interface HeldCard {
  id: string
  offer: Offer
  /** Last moment of validity. */
  until?: string
  /** When each use was booked. */
  uses: number[]
}

export function offerAsked(id: unknown) {
  const offer = offers.find(offer => offer.id === String(id))
  if (!offer)
    throw new Refusal('次卡不存在')
  return offer
}

/**
 * The day is kept and its time replaced, so the card is good to the end of that day: 90 days,
 * bought 20 days ago, leave 70 from now.
 */
const lastDayOf = ({ validDays }: Offer, daysAgo = 0) => validDays ? `${hoursFromNow((validDays - daysAgo) * 24).slice(0, 10)} 23:59:59` : undefined

function pastCard(id: string, offerId: string, daysAgo: number, used: number): HeldCard {
  const offer = offerAsked(offerId)
  return { id, offer, until: lastDayOf(offer, daysAgo), uses: Array.from({ length: used }, (_, i) => Date.now() - (daysAgo - i * 9) * dayMs) }
}

/** The shopper's cards, the newest first. */
export const cardsOf = defineState((world): HeldCard[] => isNewcomer(world)
  ? []
  : [pastCard('6104', '2392', 20, 1), pastCard('6103', '2391', 60, 3), pastCard('6102', '2305', 150, 5), pastCard('6101', '2391', 400, 4)])

export function issueCard(world: World, offer: Offer) {
  const cards = cardsOf(world)
  cards.unshift({ id: String(6201 + cards.length), offer, until: lastDayOf(offer), uses: [] })
}

const states = { expired: 1, used: 2, toUse: 3 }

const usesLeft = ({ offer, uses }: HeldCard) => offer.exchangeSize - uses.length

/**
 * A card with no use left counts as used even when it has expired as well. The dates compare as
 * text because both begin with the year.
 */
export const statusOf = (card: HeldCard) => !usesLeft(card) ? states.used : card.until && card.until < hoursFromNow(0) ? states.expired : states.toUse

export const servicesOfOffer = ({ storeId, only }: Offer) => servicesOf(storeId).filter(({ id }) => !only || id === only)

/** How often a card can pay for this service now. */
export function usesFor(card: HeldCard, sku: Sku) {
  if (statusOf(card) !== states.toUse || !servicesOfOffer(card.offer).includes(sku.product))
    return 0
  const { limit } = card.offer
  // The window slides with the clock. With 2 uses in 7 days, bookings made 8 and 3 days ago leave
  // 1 now, even if the card holds more. The time of booking counts, not the day of the service.
  const allowed = limit ? limit.limitNumber - card.uses.filter(time => time > Date.now() - limit.limitDays * dayMs).length : Infinity
  return Math.max(0, Math.min(usesLeft(card), allowed))
}

function terms({ headline, exchangeSize, limit }: Offer, until?: string) {
  return { headline, exchangeSize, isEffective: until ? 0 : 1, effectiveTime: until, isRf: limit ? 1 : 0, ...limit } satisfies Partial<Plain<TimeCardOffer>>
}

export function offerRecords(storeId: unknown) {
  // Withdrawn offers are left out here only; `offerAsked` still finds them for the cards that are
  // held. The last day is given as if the card were bought now.
  return offers.filter(offer => offer.storeId === String(storeId) && !offer.isWithdrawn)
    .map((offer): Plain<TimeCardOffer> => ({ id: offer.id, price: offer.price, ...terms(offer, lastDayOf(offer)), ...offer.look }))
}

export function cardRecord(card: HeldCard): Plain<TimeCard> {
  const { offer, offer: { look } } = card
  const store = storeById(offer.storeId)!
  return {
    id: card.id,
    cardId: offer.id,
    payMoney: offer.price,
    residueSize: usesLeft(card),
    status: statusOf(card),
    ...terms(offer, card.until),
    background: look.colorType === '2' ? `rgba(${look.background})` : look.background,
    backgroundUrl: look.backgroundUrl,
    storeLogo: store.logo,
    storeName: store.name,
  }
}
