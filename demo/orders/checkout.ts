/*
 * Takes a checkout from the app's request fields to unpaid orders and the start of their payment.
 * `quote` checks and prices a purchase without ordering it; `submit` goes through it again with
 * the submitted data, so that it orders at freshly computed prices. The delivery, payment and
 * quota checks come before `createOrder`, because that call takes stock and uses up coupons.
 */
import type { DemoRequest } from '../routes'
import type { World } from '../world'
import type { PricedOrder } from './pricing'
import type { Purchase, PurchaseLine } from './purchase'
import type { OrderDetails } from './write'
import { receiverById } from '../addresses'
import { cardSalesOf, checkBeerQuota } from '../machines/card-sales'
import { checkPayRequest } from '../payments/pay'
import { Refusal } from '../routes'
import { createOrder, payOrders } from './create'
import { courierTerms, pickupPointById } from './delivery'
import { priceOrder } from './pricing'
import { checkLines } from './purchase'

type Fields = DemoRequest['data']

/**
 * Missing or empty text gives the fallback, while malformed JSON throws.
 */
const parse = <Value>(text: string | undefined, fallback: Value): Value => text ? JSON.parse(text) : fallback

/**
 * What the app says about coupons and accounts. Without coupon ids the shop chooses.
 */
export function choicesIn({ couponId, couponShareCode, deductionStrategy, buys }: Fields): Partial<Purchase> {
  // '591,12' becomes ['591', '12']. An empty id still makes a list, so `chooseOffer` looks for
  // that id instead of picking the best offer. Deductions come from their own field first, then
  // from the first entry of `buys`.
  return {
    coupons: couponId === undefined ? undefined : String(couponId).split(','),
    shareCode: couponShareCode,
    deductions: parse(deductionStrategy ?? parse<{ buys?: Fields[] }>(buys, {}).buys?.[0]?.deductionStrategy, {}),
  }
}

export function quote(world: World, purchase: Purchase) {
  checkLines(world, purchase.lines)
  return priceOrder(world, purchase)
}

function checkDelivery(world: World, { purchase: { receivingType, receivedId }, groups }: PricedOrder, details: OrderDetails) {
  // `createOrder` writes only what is in `sold`, so a group with fewer sold than lines would be
  // ordered incompletely.
  if (groups.some(({ lines, sold }) => lines.length > sold.length))
    throw new Refusal('部分商品不支持当前配送方式')
  const receiver = receiverById(world, receivedId)
  // Beer cards are not sent anywhere, so a checkout of nothing else needs no address.
  const goesSomewhere = groups.some(({ lines }) => lines.some(({ sku }) => sku.product.kind !== 'beerCard'))
  if ([1, 3, 5].includes(receivingType) && goesSomewhere && !receiver)
    throw new Refusal('请选择收货地址')
  for (const { store, money } of groups) {
    const terms = courierTerms(store, receivingType, receiver?.nameExt)
    if ([3, 5].includes(receivingType) && (!terms || !details.times?.[store.id]))
      throw new Refusal('请选择配送时间')
    // `terms` exist only for courier delivery by a store that has couriers, and only where they
    // go. Store 22 starts at 50, so 49.9 is refused and 50 passes.
    if (terms && money.lt(JSON.parse(terms).orderStartPrice))
      throw new Refusal(`${store.name}未达起送价`)
    if (receivingType === 2 && !details.pickups?.[store.id])
      throw new Refusal('请选择自提点')
  }
}

/** Reads a list of `{ storeId, … }` as a record by store. */
function byStore<Value>(text: string | undefined, value: (entry: Fields) => Value) {
  // If a store appears twice, its later entry wins.
  return Object.fromEntries(parse<Fields[]>(text, []).map(entry => [entry.storeId, value(entry)]))
}

function detailsIn({ remarks, deliveryTimes, receivingIds, contactPhone }: Fields): OrderDetails {
  return {
    remarks: byStore(remarks, ({ remark }) => remark),
    times: byStore(deliveryTimes, ({ deliveryTimes }) => deliveryTimes),
    pickups: byStore(receivingIds, ({ receivingId, predictTime }) => ({ point: pickupPointById(receivingId), time: predictTime })),
    contactPhone,
  }
}

/** Orders what was priced last, and starts to pay for it. What is refused leaves nothing behind. */
export function submit(request: DemoRequest, linesIn: (world: World, data: Fields) => PurchaseLine[]) {
  const { world, data } = request
  const order = quote(world, { lines: linesIn(world, data), receivingType: Number(data.receivingType), receivedId: data.receivedId, ...choicesIn(data) })
  const details = detailsIn(data)
  checkDelivery(world, order, details)
  checkPayRequest(request, order.toPay.toNumber())
  const beerStoreId = data.beerStoreId && String(data.beerStoreId)
  if (beerStoreId)
    checkBeerQuota(world, beerStoreId, order.purchase.lines.reduce((sum, { count }) => sum + count, 0))
  const orders = createOrder(world, order, details)
  // Recorded after `createOrder`, as the entry holds the orders themselves.
  if (beerStoreId)
    cardSalesOf(world).push({ storeId: beerStoreId, orders })
  return payOrders(request, orders)
}
