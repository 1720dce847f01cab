import type { Store } from '../catalogue/stores'
import type { World } from '../world'
import type { CouponOffer } from './coupons'
import type { Deduction } from './deductions'
import type { Purchase, PurchaseLine } from './purchase'
import Big from 'big.js'
import { shopperOf } from '../account/shopper'
import { filledForm } from '../catalogue/forms'
import { unitPrice } from '../catalogue/prices'
import { reductionOf } from '../catalogue/promotions'
import { storeById } from '../catalogue/stores'
import { chooseOffer, couponOffers, offerOf, sharedCoupon, takeOff } from './coupons'
import { deduct, purseOf } from './deductions'
import { canReach, courierLimit, feeOf } from './delivery'
import { total, zero } from './money'

/** A line on its way to its price: every discount takes its part from the rest. */
export interface PricedLine extends PurchaseLine {
  unit: Big
  /** All pieces, with what the buyer's form adds. */
  amount: Big
  rest: Big
  formJson?: string
  /** The chosen way of delivery reaches it … */
  isReached: boolean
  /** … and takes at most so many pieces. */
  limit?: number
  deductions: Deduction[]
  deducted: Big
}

/** What one store sells in the order; it becomes an order of its own. */
export interface PricedGroup {
  store: Store
  lines: PricedLine[]
  /** The lines that can be bought this way. */
  sold: PricedLine[]
  money: Big
  fee: Big
  reduction: Big
  offers: CouponOffer[]
  coupon?: CouponOffer
  /** Its part of what platform coupons take off. */
  platformPart: Big
  toPay: Big
}

export interface PricedOrder {
  purchase: Purchase
  groups: PricedGroup[]
  offers: CouponOffer[]
  coupon?: CouponOffer
  shared?: CouponOffer
  toPay: Big
}

/** The filled form of a line, with what its answers add to the price of all pieces. */
function formOf(world: World, { sku, count }: PurchaseLine) {
  const filled = sku.product.form && filledForm(world, sku.id, count)
  return filled ? { extra: new Big(filled.extra), formJson: filled.formJson } : { extra: zero }
}

function priceLine(world: World, line: PurchaseLine, { lines, receivingType }: Purchase): PricedLine {
  const pieces = lines.filter(other => other.sku.product === line.sku.product).reduce((sum, { count }) => sum + count, 0)
  const unit = new Big(unitPrice(line.sku, { pieces, level: shopperOf(world).levelName, inGroup: !!line.team }))
  const { extra, formJson } = formOf(world, line)
  const amount = unit.times(line.count).plus(extra)
  const limit = receivingType === 3 ? courierLimit(line) : undefined
  return { ...line, unit, amount, rest: amount, formJson, isReached: canReach(line, receivingType), limit, deductions: [], deducted: zero }
}

function priceGroup(world: World, storeId: string, purchase: Purchase): PricedGroup {
  const store = storeById(storeId)!
  const lines = purchase.lines.filter(({ sku }) => sku.product.store === storeId).map(line => priceLine(world, line, purchase))
  const sold = lines.filter(({ isReached, limit, count }) => isReached && (!limit || count <= limit))
  const money = total(sold.map(line => line.amount))
  const reduction = new Big(reductionOf(sold.map(({ sku, amount }) => ({ product: sku.product, amount: amount.toNumber() }))))
  takeOff(sold, reduction)
  const offers = couponOffers(world, sold, storeId)
  const coupon = chooseOffer(offers, purchase.coupons)
  if (coupon)
    takeOff(coupon.lines, coupon.worth)
  return { store, lines, sold, money, reduction, offers, coupon, fee: feeOf(store, sold, purchase.receivingType, money), platformPart: zero, toPay: zero }
}

function applyToPlatform(groups: PricedGroup[], { lines, worth }: CouponOffer) {
  const parts = takeOff(lines, worth)
  for (const group of groups)
    group.platformPart = group.platformPart.plus(total(parts.filter((_, i) => group.sold.includes(lines[i]))))
}

/** What an order costs at this moment, and why. */
export function priceOrder(world: World, purchase: Purchase): PricedOrder {
  const groups = [...new Set(purchase.lines.map(({ sku }) => sku.product.store))].map(storeId => priceGroup(world, storeId, purchase))
  const sold = groups.flatMap(group => group.sold)
  const offers = couponOffers(world, sold)
  const coupon = chooseOffer(offers, purchase.coupons)
  if (coupon)
    applyToPlatform(groups, coupon)
  const friendly = sharedCoupon(world, purchase.shareCode)
  const shared = friendly && !friendly.usedAt ? offerOf(friendly, sold) : undefined
  if (shared)
    applyToPlatform(groups, shared)

  const purse = purseOf(world)
  for (const group of groups) {
    for (const line of group.sold)
      deduct(purse, line, !!group.store.hasOwn, purchase.deductions?.[line.sku.id])
    group.toPay = total(group.sold.map(line => line.rest)).plus(group.fee)
  }
  return { purchase, groups, offers, coupon, shared, toPay: total(groups.map(group => group.toPay)) }
}
