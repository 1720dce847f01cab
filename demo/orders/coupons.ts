import type { Coupon, OwnedCoupon } from '../catalogue/coupons'
import type { World } from '../world'
import type { PricedLine } from './pricing'
import Big from 'big.js'
import { couponValue, isFor, walletOf } from '../catalogue/coupons'
import { isExchange } from '../catalogue/listing'
import { dateTime } from '../catalogue/time'
import { issuedCode } from '../promotions/coupon-codes'
import { Refusal } from '../routes'
import { least, split, total } from './money'

/** Codes that shoppers pass on: whoever types one gets its coupon, once. It adds to any other coupon. */
const sharedCoupons: Record<string, Coupon> = {
  XIAOMAN2026SHARE: { id: '591', couponCode: 'SHARE5', name: '好友分享券', type: 1, amount: 5, minPoint: 0, perLimit: 1 },
  // Makes small orders free
  FREEOFCHARGE2026: { id: '592', couponCode: 'TASTE60', name: '品鉴体验券', type: 1, amount: 60, minPoint: 0, perLimit: 1 },
}

export function sharedCoupon(world: World, code: unknown): OwnedCoupon | undefined {
  const coupon = sharedCoupons[String(code).toUpperCase()]
  return issuedCode(code)?.owned ?? (coupon && (walletOf(world).find(owned => owned.coupon === coupon) ?? { id: `${coupon.id}1`, coupon, from: '', until: '' }))
}

export function checkShareCode(world: World, code: unknown) {
  const owned = sharedCoupon(world, code)
  if (!owned)
    throw new Refusal('优惠券码不存在')
  if (owned.usedAt)
    throw new Refusal('优惠券码已使用')
  const issued = issuedCode(code)
  if (issued)
    issued.receiver = world
  return owned
}

/** What a coupon would take off these lines. */
export interface CouponOffer { owned: OwnedCoupon, lines: PricedLine[], base: Big, worth: Big }

export function offerOf(owned: OwnedCoupon, lines: PricedLine[]): CouponOffer {
  const suited = lines.filter(({ sku, team }) => !team && isFor(owned.coupon, sku.product) && !isExchange(sku.product))
  const base = total(suited.map(line => line.rest))
  return { owned, lines: suited, base, worth: least(new Big(couponValue(owned.coupon, base.toNumber())), base) }
}

const isValid = ({ usedAt, until }: OwnedCoupon) => !usedAt && until > dateTime(Date.now())

/** The shopper's coupons that are good for these lines: of one store, or of the platform. */
export function couponOffers(world: World, lines: PricedLine[], storeId?: string) {
  return walletOf(world)
    .filter(owned => isValid(owned) && !owned.byCode && owned.coupon.store === storeId && !Object.values(sharedCoupons).includes(owned.coupon))
    .map(owned => offerOf(owned, lines))
    .filter(({ worth }) => worth.gt(0))
}

/** The offer that is used: the one that was asked for, or the best when the choice is the shop's. */
export function chooseOffer(offers: CouponOffer[], asked?: string[]) {
  return asked
    ? offers.find(({ owned }) => asked.includes(owned.id))
    : offers.reduce<CouponOffer | undefined>((best, offer) => best?.worth.gte(offer.worth) ? best : offer, undefined)
}

/** Takes an amount off some lines, each in proportion to what is still to be paid for it. */
export function takeOff(lines: PricedLine[], amount: Big) {
  const parts = split(amount, lines.map(line => line.rest))
  lines.forEach((line, i) => line.rest = line.rest.minus(parts[i]))
  return parts
}
