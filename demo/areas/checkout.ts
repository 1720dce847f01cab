/*
 * Turns chosen goods into a quote or an order. Every kind of purchase has a way to read its lines
 * from the request, and the preview and the submission of that kind share it, so both start from
 * the same goods. Previews go through `quote` and `previewRecord`; orders are left to `submit`.
 * Purchases in a team are first put into the form of the others by `asPurchase`.
 */
import type { PurchaseLine } from '../orders/purchase'
import type { DemoRequest, Routes } from '../routes'
import type { World } from '../world'
import { skuById } from '../catalogue/products'
import { openTeam, seatsOf } from '../catalogue/teams'
import { toPoint } from '../maps/ground'
import { choicesIn, quote, submit } from '../orders/checkout'
import { checkShareCode } from '../orders/coupons'
import { pointsPerYuan } from '../orders/deductions'
import { pickupPoints, wayOf } from '../orders/delivery'
import { platformCoupons, previewRecord, purchaseOf } from '../orders/preview'
import { linesAsked } from '../orders/purchase'

/** "longitude,latitude", or the middle of the town. */
function placeAsked(location = '') {
  // "120.5,30.2" gives a place. An empty text, a missing half or anything that is not a number is
  // falsy and leads to the middle of the town, as does a coordinate of exactly 0.
  const [lng, lat] = location.split(',').map(Number)
  return lng && lat ? { lng, lat } : toPoint({ x: 0, y: 0 })
}

/** The two operations of each kind of purchase: what would it cost, and: I want it. */
function checkoutOf(kind: string, linesIn: (world: World, data: DemoRequest['data']) => PurchaseLine[]): Routes {
  // `kind` becomes part of both paths, so each kind needs its own name or the later routes would
  // replace the earlier ones.
  return {
    [`POST customer/api/order/create/${kind}/pre`]: ({ world, data }) => {
      // The way of delivery may be left out and then counts as 1. It may come as text, so it is
      // made a number below.
      const { receivingType = 1, receivedId, couponShareCode } = data
      const purchase = { lines: linesIn(world, data), receivingType: Number(receivingType), receivedId, shareCode: couponShareCode }
      return { data: previewRecord(world, quote(world, purchase)) }
    },
    [`POST customer/api/order/create/${kind}`]: request => submit(request, linesIn),
  }
}

/** The checkout of a group names the way of delivery as goods do, and has one remark for its one store. */
function asPurchase({ receivingType, remark, ...data }: DemoRequest['data']): DemoRequest['data'] {
  // The store is found through the sku, because the request of a group need not name it. An
  // unknown sku leaves it undefined.
  const storeId = skuById(data.skuId)?.product.store
  // Remarks become a JSON list with one entry, and an empty remark stays as it is. All other
  // fields pass through unchanged.
  return { ...data, receivingType: wayOf(receivingType), remarks: remark && JSON.stringify([{ storeId, remark }]) }
}

const purchaseInTeam: Routes = {
  'POST customer/api/order/group/create/one/pre': ({ world, data }) => {
    const { receivingType, receivedId, groupCode } = asPurchase(data)
    const lines = linesAsked.inTeam(world, data)
    // The first line names the product whose team is looked up. Seats are added only when a
    // `groupCode` asks to join one.
    const [{ sku }] = lines
    return {
      data: {
        ...previewRecord(world, quote(world, { lines, receivingType, receivedId })),
        orderGroup: groupCode ? seatsOf(openTeam(world, sku.product, groupCode)) : undefined,
      },
    }
  },
  'POST customer/api/order/group/create': request => submit({ ...request, data: asPurchase(request.data) }, linesAsked.inTeam),
}

/** From goods to an order: prices, ways of delivery, coupons, and the order itself. */
export const routes: Routes = {
  ...checkoutOf('one', linesAsked.one),
  ...checkoutOf('basket', linesAsked.basket),
  ...checkoutOf('multiple', linesAsked.multiple),
  ...purchaseInTeam,

  'POST customer/api/order/query/activity': ({ world, data }) => {
    // Quotes the purchase again with the choices made on the page. They are spread last, so they
    // win over fields of the same name.
    const order = quote(world, { ...purchaseOf(data.data), ...choicesIn(data) })
    return {
      data: {
        order: previewRecord(world, order),
        coupon: platformCoupons(order),
        deduction: { deductionOpen: 'Y', deductionType: 'M' },
      },
    }
  },

  'GET customer/api/store/pickup/points': ({ data }) => ({ data: pickupPoints(data.storeId, placeAsked(data.location), data.key) }),
  'GET customer/api/coupon/share/check': ({ world, data }) => {
    // Only the check matters here, so its result is dropped. The route below runs the same check
    // and answers with the id.
    checkShareCode(world, data.couponShareCode)
    return {}
  },
  'GET customer/api/coupon/share/receive': ({ world, data }) => ({ data: checkShareCode(world, data.couponShareCode).id }),
  'GET customer/api/token/price': () => ({ data: { currentPrice: pointsPerYuan, increaseRatio: 0 } }),
}
