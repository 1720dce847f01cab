/*
 * Keeps the cart for shopping at nearby stores and turns it into an order. One map from SKU to
 * count holds the pieces of all stores, and each request picks out those of its store. The
 * counting routes change the map through setCount, the preview and the order price the same lines
 * through priceAtCounter, and a placed order empties that store's part. Delivery is added after
 * pricing, because the quote is made as for pickup.
 */
import type { OfflineBasketLine, OfflineOrderPreview } from '../../src/common/api/store-cart'
import type { Order } from '../orders'
import type { DemoRequest, Routes } from '../routes'
import type { World } from '../world'
import { receiverById } from '../addresses'
import { unitPrice } from '../catalogue/prices'
import { stockOf } from '../catalogue/stock'
import { dateTime, hoursFromNow } from '../catalogue/time'
import { nearbyStoreAsked, storeDetail } from '../nearby/stores'
import { createOrder, payOrders } from '../orders'
import { quote } from '../orders/checkout'
import { lineRecord } from '../orders/preview'
import { lineOf } from '../orders/purchase'
import { checkPayRequest } from '../payments/pay'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

/** Pieces by SKU, of all stores together. */
const countsOf = defineState(world => new Map<string, number>(isNewcomer(world) ? [] : [['935101', 2], ['935201', 1]]))

/**
 * A flat fee per order. The preview states it beside the prices, and the order adds it only when
 * the goods are delivered.
 */
const freight = 6

function linesAt(world: World, storeId: unknown) {
  const { id } = nearbyStoreAsked(storeId)
  // The id compared is that of the store found, not the raw value from the request. The spread
  // makes a new array, so callers may change the map while they go through the lines.
  return [...countsOf(world)].map(([skuId, count]) => lineOf(skuId, count)).filter(({ sku }) => sku.product.store === id)
}

/**
 * Takes the total wanted, not the difference. The add route first adds what is already held, so 2
 * in the cart plus 3 more is checked against the stock as 5.
 */
function setCount(world: World, skuId: string, wanted: unknown) {
  const { sku, count } = lineOf(skuId, wanted)
  nearbyStoreAsked(sku.product.store)
  if (sku.product.kind)
    throw new Refusal('该商品需要预约')
  // Zero is refused as well, so a line leaves the cart through the remove route and not through
  // its count.
  if (!Number.isInteger(count) || count < 1)
    throw new Refusal('购买数量不正确')
  if (count > stockOf(world, sku))
    throw new Refusal('库存不足')
  // Written after all checks, so a refusal leaves the old count in place.
  countsOf(world).set(sku.id, count)
  return {}
}

/**
 * Changing a count or removing a line works on goods already in the cart. Without this check the
 * count route could add new ones.
 */
function heldSku({ world, data }: DemoRequest) {
  if (!countsOf(world).has(data.skuId))
    throw new Refusal('购物车中没有该商品')
  return String(data.skuId)
}

const clear = (world: World, storeId: unknown) => linesAt(world, storeId).forEach(({ sku }) => countsOf(world).delete(sku.id))

/** Counter prices take no coupons. */
const priceAtCounter = ({ world, data }: DemoRequest) =>
  quote(world, { lines: linesAt(world, data.storeId), receivingType: 2, receivedId: data.receivedId, coupons: [] })

/** The cart that a shopper has at one store around the corner, and its order. */
export const routes: Routes = {
  'GET customer/api/basket/offline/list/:storeId': ({ world, params }) => {
    const lines = linesAt(world, params.storeId)
    return {
      data: lines.map(({ sku, count }): OfflineBasketLine => ({
        skuId: sku.id,
        basketCount: count,
        params: { sku: { price: unitPrice(sku), skuCoverImg: sku.cover, skuSpec: sku.spec, productName: sku.product.name } },
      })),
      productAll: lines.reduce((sum, { count }) => sum + count, 0),
    }
  },
  'POST customer/api/basket/offline': ({ world, data }) => setCount(world, data.skuId, (countsOf(world).get(data.skuId) ?? 0) + Number(data.basketCount)),
  'POST customer/api/basket/offline/count': request => setCount(request.world, heldSku(request), request.data.basketCount),
  'POST customer/api/basket/offline/remove': (request) => {
    countsOf(request.world).delete(heldSku(request))
    return {}
  },
  'DELETE customer/api/basket/offline/clear/:storeId': ({ world, params }) => {
    clear(world, params.storeId)
    return {}
  },

  'POST customer/api/offline/order/create/basket/pre': (request) => {
    const { name, licenseAddrText, beginTime, endingTime, location } = storeDetail(request, nearbyStoreAsked(request.data.storeId))
    // An empty cart is not priced at all, and the preview then has no orders.
    const groups = linesAt(request.world, request.data.storeId).length ? priceAtCounter(request).groups : []
    // orderFreight is given separately, and deputyMoneyPay does not contain it. The page can so
    // show both ways of receiving the goods from one preview.
    const orderVos = groups.map(({ sold, reduction }): OfflineOrderPreview => ({
      deputys: sold.map(line => ({ ...lineRecord(line), id: line.sku.id, deputyMoneyPay: line.rest.toNumber() })),
      orderFreight: freight,
      orderMoneyDis: reduction.toNumber(),
      storeName: name,
      deliverAddress: licenseAddrText,
      beginTime,
      endingTime,
      location,
    }))
    return { data: { orderVos }, today: dateTime(Date.now()), tomorrow: hoursFromNow(24) }
  },
  'POST customer/api/offline/order/create/basket': (request) => {
    const { world, data: { storeId, receivingType, receivedId, predictTime, remark } } = request
    const priced = priceAtCounter(request)
    const [group] = priced.groups
    const isDelivered = Number(receivingType) === 1
    if (isDelivered && !receiverById(world, receivedId))
      throw new Refusal('请选择收货地址')
    // Pickup times lie on minute 00, 20 or 40. With zero-padded parts from year to minute,
    // comparing the texts also compares the times. A missing time fails the pattern and is
    // refused.
    if (!isDelivered && !(/^\d{4}-\d\d-\d\d \d\d:[024]0$/.test(predictTime) && predictTime > dateTime(Date.now())))
      throw new Refusal('请重新选择自取时间')
    // The quote was made for pickup, so delivery is set here, and the freight goes into both the
    // fee and the amount due: 40 becomes 46. This has to come before the payment check and the
    // order, which both use the result.
    if (isDelivered) {
      priced.purchase.receivingType = 1
      group.fee = group.fee.plus(freight)
      group.toPay = group.toPay.plus(freight)
    }
    // Checked before the order exists, so a refused payment leaves neither an order nor an emptied
    // cart behind.
    checkPayRequest(request, group.toPay.toNumber())
    const [order] = createOrder(world, priced, { remarks: { [storeId]: remark } })
    if (!isDelivered) {
      // An order for pickup carries the store's own address and phone in place of a receiver's.
      const { name, licenseAddrText, shopkeeperTelephone, location } = storeDetail(request, group.store)
      const pickup: Partial<Order> = { predictTime, deliverAddress: `${name} ${licenseAddrText}`, deliverPhone: shopkeeperTelephone, location }
      Object.assign(order, pickup)
    }
    // The goods belong to the order from here on, so the cart is emptied before the payment starts
    // and does not depend on how it ends.
    clear(world, storeId)
    return payOrders(request, [order])
  },
}
