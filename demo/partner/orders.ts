/*
 * Keeps each world's orders with the partner and works out what the app is told about them. An
 * order holds little more than its offer and two times; status, amounts and pickup codes are
 * derived anew on each request. Payment happens elsewhere and shows here only through `paidAt` and
 * `fromBalance`, which are written onto the same objects.
 */
import type { BrandOrder } from '../../src/common/api/partner-brands'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import type { Offer, OfferId } from './offers'
import { shopperOf } from '../account/shopper'
import { roundMoney } from '../catalogue/money'
import { dateTime, minuteMs } from '../catalogue/time'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { offers } from './offers'

export interface PartnerOrder {
  orderNo: string
  /**
   * The very entry of `offers`, not a copy: orderInfoOf recognises the meal by identity.
   */
  offer: Offer
  placedAt: number
  /**
   * Missing until the payment is settled. Once set, the order can no longer expire.
   */
  paidAt?: number
  /** What a combined payment has taken from the balance. */
  fromBalance?: number
}

/** How long the kitchen takes. */
const servingMs = 25_000

/**
 * The history shows three stages: long served, paid just now, and still unpaid with 29 minutes
 * left.
 */
export const partnerOrdersOf = defineState((world): PartnerOrder[] => {
  const ago = (minutes: number) => Date.now() - minutes * minuteMs
  const history = [
    { orderNo: 'HB1001', offer: offers.cake, placedAt: ago(2900), paidAt: ago(2899) },
    { orderNo: 'HB1002', offer: offers.meal, placedAt: ago(2), paidAt: ago(0) },
    { orderNo: 'HB1003', offer: offers.meal, placedAt: ago(1) },
  ]
  return isNewcomer(world) ? [] : history
})

export function placeOrder(world: World, offerId: OfferId) {
  // Looks at own keys only, so an inherited name such as "toString" is refused too.
  if (!Object.keys(offers).includes(offerId))
    throw new Refusal('商品已下架')
  const orders = partnerOrdersOf(world)
  // Counts on orders never being removed: after the three of the history comes HB2004, for a
  // newcomer HB2001.
  const order = { orderNo: `HB${2001 + orders.length}`, offer: offers[offerId], placedAt: Date.now() }
  // The newest must stay last, since paysCombined reads the end of the list.
  orders.push(order)
  return order
}

/** Each service knows only its own orders. */
export function orderAsked(world: World, service: string, { orderNo, type }: Record<string, unknown>) {
  const order = partnerOrdersOf(world).find(order => order.orderNo === orderNo && order.offer.service === service && order.offer.type === type)
  if (!order)
    throw new Refusal('订单不存在')
  return order
}

/**
 * 0 is unpaid, 1 paid and being served, 2 served, 50 expired after 30 minutes. The clock alone
 * moves an order on, without a timer.
 */
export function statusOf({ placedAt, paidAt }: PartnerOrder) {
  if (paidAt)
    return Date.now() < paidAt + servingMs ? 1 : 2
  return Date.now() < placedAt + 30 * minuteMs ? 0 : 50
}

export function amountsOf({ products, userCharge = 0 }: Offer) {
  const convertUnitMoney = roundMoney(products.reduce((sum, product) => sum + product.convertUnitMoney, 0))
  return { convertUnitMoney, userCharge, orderMoneyPay: roundMoney(convertUnitMoney + userCharge) } satisfies Partial<BrandOrder>
}

export function orderInfoOf(world: World, order: PartnerOrder): Plain<BrandOrder> {
  const { orderNo, offer, placedAt, paidAt } = order
  const codesOf = (line: number) => paidAt && { takeCode: `A${orderNo.slice(-2)}${line}`, qrdata: `${orderNo}-${line}` }
  return {
    orderNo,
    status: statusOf(order),
    createTime: dateTime(placedAt),
    moduleKey: offer.moduleKey,
    model: offer === offers.meal ? 10 : 20,
    phone: shopperOf(world).phone,
    storeName: offer.service === 'catering-brand' ? `${offer.brandName}（万象里店）` : undefined,
    ...amountsOf(offer),
    productList: offer.products.map((product, i) => ({ ...product, ...codesOf(i + 1) })),
  }
}
