import type { DemoRequest } from '../routes'
import type { World } from '../world'
import type { CouponOffer } from './coupons'
import type { Order, OrderState } from './order'
import type { PricedGroup, PricedOrder } from './pricing'
import type { OrderDetails } from './write'
import { moveMoney } from '../account/wallet'
import { removeFromCart } from '../areas/cart'
import { walletOf } from '../catalogue/coupons'
import { roundMoney } from '../catalogue/money'
import { giveBackStock, takeStock } from '../catalogue/stock'
import { modeAsked, startPayment } from '../payments/pay'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { takeSeat } from './groups'
import { pastOrders } from './history'
import { markPaid, moveOn, payingWith, states, whenClosed, whenPaid } from './order'
import { refundOrder } from './refund'
import { writeOrder } from './write'

/** A shopper's orders, the newest first. */
export const ordersOf = defineState((world): Order[] => isNewcomer(world) ? [] : pastOrders(world))

/** How many orders wait for something, as the user centre shows it. */
export function orderCounts(world: World) {
  const count = (state: OrderState) => ordersOf(world).filter(({ receivingStatus }) => receivingStatus === state).length
  return {
    pendingOrderCount: count(states.toPay),
    deliverOrderCount: count(states.toShip),
    receivingOrderCount: count(states.toReceive),
    evaluateOrderCount: count(states.toReview),
    refundOrderCount: count(states.refunding),
  }
}

/** The order that a request names, by its record or by its number. */
export function orderAsked(world: World, id: unknown) {
  const order = ordersOf(world).find(order => [order.id, order.orderId].includes(String(id)))
  if (!order)
    throw new Refusal('订单不存在')
  return order
}

const piecesOf = ({ sold }: PricedGroup) => sold.map(({ sku, count, team }) => ({ skuId: sku.id, quantity: count, inGroup: !!team }))

function takeSeats(world: World, order: Order, { sold }: PricedGroup) {
  for (const { sku: { product }, team } of sold.filter(({ team }) => team))
    whenPaid(order, () => takeSeat(world, order, product, team!.code))
}

function useCoupons(offers: (CouponOffer | undefined)[], usedAt?: string) {
  offers.forEach(offer => offer && (offer.owned.usedAt = usedAt))
}

/** Uses up what one order needs besides its pieces, and remembers how to give everything back. */
function useUp(world: World, order: Order, group: PricedGroup, coupons: (CouponOffer | undefined)[]) {
  const paid = group.sold.flatMap(line => line.deductions).filter(({ check }) => check)
  const goods = order.deputys[0].commodityName
  moveMoney(world, ...paid.map(({ strategy, floatingMoney }) => ({ strategy, amount: -floatingMoney, type: 'deduction' as const, remark: `抵扣：${goods}` })))
  useCoupons(coupons, order.createTime)
  whenClosed(order, () => {
    giveBackStock(world, piecesOf(group))
    moveMoney(world, ...paid.map(({ strategy, floatingMoney }) => ({ strategy, amount: floatingMoney, type: 'refund' as const, remark: `抵扣退回：${goods}` })))
    useCoupons(coupons)
    refundOrder(world, order)
  })
}

/** Makes the orders of a checkout, one for each store. They wait for their money. */
export function createOrder(world: World, priced: PricedOrder, details?: OrderDetails): Order[] {
  const groups = priced.groups.filter(({ sold }) => sold.length)
  takeStock(world, groups.flatMap(piecesOf))
  const orders = groups.map((group) => {
    const order = writeOrder(world, group, priced.purchase, details)
    // What several orders share stays used when one of them closes
    useUp(world, order, group, groups.length === 1 ? [group.coupon, priced.coupon, priced.shared] : [group.coupon])
    takeSeats(world, order, group)
    moveOn(order, states.toPay)
    return order
  })
  useCoupons([priced.coupon, priced.shared], orders[0].createTime)
  if (priced.shared && !walletOf(world).includes(priced.shared.owned))
    walletOf(world).push(priced.shared.owned)
  removeFromCart(world, groups.flatMap(({ sold }) => sold.flatMap(({ basketId }) => basketId ?? [])))
  ordersOf(world).unshift(...orders)
  return orders
}

/**
 * Pays for some orders with the mode that the request names: a fresh checkout, or one order that was left unpaid. The
 * response is what the app's pay channel wants. A former payment of the order stays as it is, and may still be paid.
 */
export function payOrders(request: Pick<DemoRequest, 'world' | 'data' | 'headers'>, orders: Order[]) {
  if (orders.every(({ payTime }) => payTime))
    return { paycode: orders[0].payId, state: '1' } // nothing is left to pay
  if (orders.some(({ receivingStatus }) => receivingStatus !== states.toPay))
    throw new Refusal('订单已关闭，请重新购买')
  const answer = startPayment(request, {
    money: roundMoney(orders.reduce((sum, { orderMoneyPay }) => sum + orderMoneyPay, 0)),
    title: orders[0].deputys[0].commodityName,
    onPaid: payment => orders.forEach(order => markPaid(order, payment)),
  })
  orders.forEach(order => payingWith(order, { paycode: answer.paycode, mode: modeAsked(request.data) }))
  return answer
}
