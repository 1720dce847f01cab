/*
 * Translates between priced orders and the records that the app exchanges with the shop. On the
 * way out, `previewRecord` turns a `PricedOrder` into plain numbers and nested records for stores,
 * lines and coupons. On the way back, `purchaseOf` takes from such a record only what is to be
 * bought and how it is delivered, so that prices have to be worked out afresh.
 */
import type { OrderCoupon, OrderGroup, OrderPreview } from '../../src/common/api/checkout'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import type { CouponOffer } from './coupons'
import type { OrderLine } from './order'
import type { PricedGroup, PricedLine, PricedOrder } from './pricing'
import type { Purchase } from './purchase'
import { receiverById } from '../addresses'
import { productTypes } from '../catalogue/records'
import { Refusal } from '../routes'
import { courierTerms, waysOf } from './delivery'
import { total } from './money'
import { lineOf } from './purchase'

/**
 * Amounts stay `Big` during the calculation and become numbers only here, after the sums are done.
 */
const amount = (money: { toNumber: () => number }) => money.toNumber()

/**
 * `chosen` is compared by identity, so it must be one of the offer objects in the same list.
 * Without a `group`, as for platform coupons, the store's logo and name stay undefined.
 */
function couponRecord(offer: CouponOffer, chosen?: CouponOffer, group?: PricedGroup) {
  const { owned: { id, coupon }, base, worth, lines } = offer
  return {
    id,
    couponType: coupon.type,
    money: amount(worth),
    minPoint: coupon.minPoint,
    discountScale: coupon.discountScale,
    moneyAll: amount(base),
    productUrls: lines.map(({ sku }) => sku.cover),
    storeLogo: group?.store.logo,
    storeName: group?.store.name,
    check: offer === chosen,
  } satisfies Plain<OrderCoupon>
}

/** A goods line as the app reads it, before and after it is ordered. */
export function lineRecord({ sku, count, unit, formJson }: PricedLine): Omit<OrderLine, 'id' | 'deputyId' | 'refundStatus' | 'status'> {
  // `deputyMoney` is the price of one piece, so readers multiply it by `commodityCount`. What a
  // filled form adds is not in it.
  const { product } = sku
  return {
    prodId: product.id,
    commodityId: product.id,
    commoditySpecId: sku.id,
    commodityName: product.name,
    commodityUrl: sku.cover,
    commoditySpecName: sku.spec,
    commodityCount: count,
    deputyMoney: amount(unit),
    formJson,
  }
}

function groupRecord(world: World, group: PricedGroup, { receivingType, receivedId }: Purchase) {
  // `lines` holds everything asked for, while `money` counts only the lines in `sold`. With flash
  // delivery, 3 pieces against a limit of 2 are still listed, with `isFlash` 1 and the limit
  // beside them, but add nothing to `orderMoney`.
  const { store, lines, money, fee, offers, coupon } = group
  return {
    id: store.id,
    storeId: store.id,
    storeName: store.name,
    storeLogo: store.logo,
    storeHasOwn: store.hasOwn,
    type: store.type,
    fig: courierTerms(store, receivingType, receiverById(world, receivedId)?.nameExt),
    orderMoney: amount(money),
    orderDeliveryfee: amount(fee),
    orderMoneyCoupon: amount(group.reduction.plus(coupon?.worth ?? 0)),
    params: { coupon: { couponList: offers.map(offer => couponRecord(offer, coupon, group)) } },
    deputys: lines.map(line => ({
      ...lineRecord(line),
      basketId: line.basketId,
      isFlash: line.isReached ? 1 : 0,
      flashDeliveryLimit: line.limit,
      productType: line.sku.product.kind ? productTypes[line.sku.product.kind] : 1,
      // Nothing is delivered, but the shop wants to know whom to call
      type: line.sku.product.kind === 'beerCard' ? 2 : 1,
      deputyMoneyDeduction: amount(line.deducted),
      params: { deductionStrategy: line.deductions },
    })),
  } satisfies Plain<OrderGroup>
}

/** The priced order as the app shows it. What it says adds up: goods − discounts − deductions + delivery = to pay. */
export function previewRecord(world: World, order: PricedOrder) {
  // For example, goods of 200 with a store reduction of 20, a store coupon of 10, a platform
  // coupon of 5, deductions of 15 and delivery of 8 give `moneyDis` 30, `couponMoney` 5 and
  // `payMoney` 158. The `coupon` taken from each group for `moneyDis` is the store's and hides the
  // platform's of the same name.
  const { purchase, groups, coupon, shared, toPay } = order
  const fee = amount(total(groups.map(group => group.fee)))
  // The fee appears in one field only: as `freight` for express, as `deliveryfee` for the other
  // ways. The unused one is 0, so adding both is correct.
  const isParcel = purchase.receivingType === 1
  return {
    receivingType: purchase.receivingType,
    receivedId: purchase.receivedId,
    orderVos: groups.map(group => groupRecord(world, group, purchase)),
    money: amount(total(groups.map(group => group.money))),
    moneyDis: amount(total(groups.map(({ reduction, coupon }) => reduction.plus(coupon?.worth ?? 0)))),
    couponMoney: amount(total([coupon, shared].flatMap(offer => offer ? offer.worth : []))),
    moneyDeduction: amount(total(groups.flatMap(({ sold }) => sold.map(line => line.deducted)))),
    freight: isParcel ? fee : 0,
    deliveryfee: isParcel ? 0 : fee,
    payMoney: amount(toPay),
    deliveryModes: waysOf(purchase.lines),
  } satisfies Plain<OrderPreview> & Pick<Purchase, 'receivingType' | 'receivedId'>
}

export const platformCoupons = ({ offers, coupon }: PricedOrder) => offers.map(offer => couponRecord(offer, coupon))

/** What a preview was made for, read from the copy that the app sends back. Its amounts are not believed. */
export function purchaseOf(text: string): Purchase {
  const { orderVos, receivingType, receivedId } = JSON.parse(text) as ReturnType<typeof previewRecord>
  // A missing `orderVos`, or a store without `deputys`, is refused. An empty list passes and
  // yields a purchase without lines, which `checkLines` refuses.
  if (!orderVos?.every(({ deputys }) => deputys))
    throw new Refusal('订单信息有误，请重新下单')
  // `lineOf` looks each specification up again and refuses unknown ones; the count is only
  // converted to a number here, and its range is a matter for `checkLines`.
  const lines = orderVos.flatMap(({ deputys }) => deputys)
    .map(({ commoditySpecId, commodityCount, basketId }) => ({ ...lineOf(commoditySpecId, commodityCount), basketId }))
  // Coupons, share code, deductions and teams are not carried over, so a caller that needs them
  // must add them before pricing.
  return { lines, receivingType, receivedId }
}
