/*
 * Decides whether an order can be made and builds the fields that make it. Both steps read the
 * same `Submission`: `missingIn` returns the key of the first obstacle, and `orderFields` turns
 * the buyer's answers into request fields. `orderFields` checks nothing itself, so it relies on
 * `missingIn` having returned nothing for the same submission. Goods that cannot be bought in the
 * chosen way of delivery are left out by both, through `splitLines`.
 */
import type { DeductionMap } from './deductions'
import type { DeliveryDay, DeliverySlot } from './delivery-slots'
import type { PickupDay, PickupTime } from './pickup-hours'
import type { OrderFields, OrderGroup, OrderPreview, PriceChoices, PurchaseQuery, SelfPickupPoint } from '@/common/api/checkout'
import type { PayFields } from '@/common/api/pay'
import { parseJson } from '@/common/utils/json'
import { decimal } from '@/common/utils/money'
import { goesToAddress, isByCourier, ways } from './delivery-modes'
import { readConfig } from './delivery-slots'
import { needsOf, splitLines } from './lines'

/** Where and when an order is collected, and the days that the counter offers. */
export interface Pickup { point?: SelfPickupPoint, time?: PickupTime, days: PickupDay[] }

/** What a buyer has said about an order that is priced and ready to be made. The records are by store. */
export interface Submission {
  query: PurchaseQuery
  preview: OrderPreview
  way: number
  address?: { id: string | number }
  slots: Record<string, DeliverySlot | undefined>
  courierDays: Record<string, DeliveryDay[]>
  pickups: Record<string, Pickup | undefined>
  remarks: Record<string, string>
  contactPhone: string
  referrerPhone: string
  serviceStore?: { id: string | number }
  payMode?: object
}

/** Goods of these areas are exchanged, not bought. */
export const isExchangeArea = (subareaId?: string | number) => ['23', '27'].includes(String(subareaId))

/**
 * Stores with nothing left to buy in this way of delivery are dropped, so the buyer is not asked
 * for a delivery time or a pickup point on their account.
 */
const buyableGroups = ({ preview, way }: Submission) => preview.orderVos.filter(group => splitLines(group, way).buyable.length)

/**
 * Tests one store, from what the buyer cannot change here to what is merely unchosen: delivery
 * settings, least amount, offered days, then the slot. An amount equal to the least one passes: 20
 * against 20 is not refused.
 */
function courierRefusal(group: OrderGroup, { way, slots, courierDays }: Submission) {
  const config = readConfig(group.fig)
  if (!config)
    return way === ways.flash ? 'classify.当前位置不支持闪送' : 'classify.当前位置不支持配送'
  if (decimal(group.orderMoney).lt(decimal(config.orderStartPrice)))
    return 'classify.订单未达起送价'
  if (!courierDays[group.storeId]?.length)
    return 'checkout.noCourier'
  if (!slots[group.storeId])
    return 'classify.请选择预计送达时间'
}

/** The key of the text that says what is still missing; nothing when the order can be made. */
export function missingIn(submission: Submission): string | undefined {
  const { query, preview, way, address, pickups, contactPhone, referrerPhone, serviceStore, payMode } = submission
  const needs = needsOf(preview)
  const groups = buyableGroups(submission)
  const isExchange = isExchangeArea(query.subareaId)
  // The order of the checks decides which text the buyer sees, as the first failure returns. With
  // no buyable goods the later questions would be pointless, so this one leads.
  if (!groups.length)
    return 'classify.以下商品无法购买'
  // Both the phone number and the store are required; a number of blanks counts as missing.
  if (needs.referrer && !(referrerPhone.trim() && serviceStore))
    return 'checkout.noReferrer'
  if (needs.contact && !contactPhone.trim())
    return 'tools.qsrlxfs'
  if (goesToAddress(way) && !address)
    return isExchange ? 'checkout.noAddress' : 'classify.请先添加收货地址再支付'
  if (way === ways.selfPickup && groups.some(({ storeId }) => !pickups[storeId]?.point))
    return 'classify.请先选择自提点'
  // A time is asked for only where the counter offers days; one without readable business hours
  // would otherwise block the order for good. The check above has already made sure that each of
  // these stores has a pickup with a point.
  if (way === ways.selfPickup && groups.some(({ storeId }) => pickups[storeId]?.days.length && !pickups[storeId].time))
    return 'nearby.选择预计到店时间'
  // `refusal` is false for other ways of delivery, and otherwise the first store's refusal, if
  // there is one.
  const refusal = isByCourier(way) && groups.map(group => courierRefusal(group, submission)).find(Boolean)
  if (refusal)
    return refusal
  if (!payMode)
    return isExchange ? 'checkout.noExchangeMode' : 'nearby.请选择支付方式'
}

/**
 * Turns a record by store into the JSON text of a list. Empty values, such as a blank remark "",
 * are skipped, as are entries for which the callback returns undefined. With nothing left the
 * result is undefined rather than "[]".
 */
const asList = <Value>(record: Record<string, Value>, entry: (value: NonNullable<Value>, storeId: string) => object | undefined) => {
  const list = Object.entries(record).flatMap(([storeId, value]) => value ? entry(value, storeId) ?? [] : [])
  return list.length ? JSON.stringify(list) : undefined
}

interface BuyEntry { qty: number, sku: string | number, liveUserId?: string, liveCode?: string }

/** Several specifications are sent with their accounts, without those that cannot be bought. */
function buysOf({ query, preview, way }: Submission, deductions?: string) {
  // Both kinds of unbuyable lines count as unsold: those the way of delivery does not reach and
  // those over the flash limit.
  const unsold = preview.orderVos.map(group => splitLines(group, way)).flatMap(({ unavailable, overLimit }) => [...unavailable, ...overLimit])
  const { buys = [] } = parseJson<{ buys?: BuyEntry[] }>(query.buys) ?? {}
  // Ids are compared as texts, since one side may hold the number 12 and the other "12".
  const isSold = ({ sku }: BuyEntry) => unsold.every(({ commoditySpecId }) => String(commoditySpecId) !== String(sku))
  return JSON.stringify({
    buys: buys.filter(isSold).map(({ qty, sku, liveUserId, liveCode }) => ({ qty, sku, liveUserId, liveCode, deductionStrategy: deductions })),
  })
}

/** The fields of the order: what was priced, where it goes, and how it is paid. */
export function orderFields(submission: Submission, prices: PriceChoices, pay: PayFields): OrderFields {
  const { query, preview, way, address, slots, pickups, remarks } = submission
  const needs = needsOf(preview)
  const isBasket = String(query.type) === '2'
  // Any type other than "1" and "2" lands here, a missing one included.
  const isSeveral = !isBasket && String(query.type) !== '1'
  const groups = preview.orderVos.map(group => splitLines(group, way).buyable)
  // Later entries win, so the order matters. `query` comes first and its fields are overridden
  // below, even by undefined. `deductionStrategy` has to follow `prices`: with several
  // specifications the accounts already travel inside each entry of `buys`, and the field itself
  // is blanked. `pay` comes last and overrides everything before it.
  return {
    ...query,
    basketIds: isBasket ? groups.map(lines => lines.map(({ basketId }) => basketId).join(',')).join(',') : undefined,
    buys: isSeveral ? buysOf(submission, prices.deductionStrategy) : undefined,
    ...prices,
    deductionStrategy: isSeveral ? undefined : prices.deductionStrategy,
    receivingType: way,
    receivedId: address?.id,
    deliveryTimes: isByCourier(way)
      ? asList(slots, ({ date, entry }, storeId) => ({ deliveryTimes: `${date} ${entry}`, storeId, selectTime: entry }))
      : undefined,
    receivingId: way === ways.selfPickup ? Object.values(pickups).find(pickup => pickup?.point)?.point?.id : undefined,
    receivingIds: way === ways.selfPickup
      ? asList(pickups, ({ point, time }, storeId) => point && { receivingId: point.id, storeId, predictTime: time && `${time.date} ${time.hour}` })
      : undefined,
    remarks: asList(remarks, (remark, storeId) => ({ storeId, remark })),
    contactPhone: needs.contact ? submission.contactPhone : undefined,
    payMoney: preview.payMoney, // a server that reads it refuses any other
    beerStoreId: query.bsid,
    beerCardType: needs.isLiquorCard ? 0 : undefined,
    servicePhone: needs.referrer ? submission.referrerPhone : undefined,
    serviceStoreId: needs.referrer ? submission.serviceStore?.id : undefined,
    ...pay,
  }
}

/** The accounts that pay part of the lines, as a request carries them. */
export const deductionText = (map: DeductionMap) => Object.keys(map).length ? JSON.stringify(map) : undefined
