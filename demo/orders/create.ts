import type { DemoRequest } from '../routes'
import type { World } from '../world'
import type { CouponOffer } from './coupons'
import type { Order, OrderState } from './order'
import type { PricedGroup, PricedOrder } from './pricing'
import type { OrderDetails } from './write'
import { shopperOf } from '../account/shopper'
import { credit } from '../account/wallet'
import { removeFromCart } from '../areas/cart'
import { walletOf } from '../catalogue/coupons'
import { roundMoney } from '../catalogue/money'
import { giveBackStock, takeStock } from '../catalogue/stock'
import { joinTeam, openTeams } from '../catalogue/teams'
import { closePayment, openPayment, paymentByCode } from '../payments'
import { modes } from '../payments/modes'
import { payWith } from '../payments/pay'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { pastOrders } from './history'
import { moveOn, stateAfterPaying, states, whenClosed, whenPaid } from './order'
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

/** The buyer takes his seat once he has paid. A group that has filled up meanwhile leaves him to open his own. */
function takeSeats(world: World, order: Order, { sold }: PricedGroup) {
  for (const { sku: { product }, team } of sold.filter(({ team }) => team)) {
    whenPaid(order, () => {
      const { nickname: name, photo } = shopperOf(world)
      const isOpen = openTeams(world, product).some(({ groupCode }) => groupCode === team!.code)
      joinTeam(world, product, { name, photo }, isOpen ? team!.code : undefined)
    })
  }
}

function useCoupons(offers: (CouponOffer | undefined)[], usedAt?: string) {
  offers.forEach(offer => offer && (offer.owned.usedAt = usedAt))
}

/** Uses up what one order needs besides its pieces, and remembers how to give everything back. */
function useUp(world: World, order: Order, group: PricedGroup, coupons: (CouponOffer | undefined)[]) {
  const paid = group.sold.flatMap(line => line.deductions).filter(({ check }) => check)
  const move = (direction: 1 | -1) => paid.forEach(({ strategy, floatingMoney }) => credit(world, strategy, direction * floatingMoney))
  move(-1)
  useCoupons(coupons, order.createTime)
  whenClosed(order, () => {
    endPayment(world, order)
    giveBackStock(world, piecesOf(group))
    move(1)
    useCoupons(coupons)
    if (order.payTime && order.orderPayType === 'SYS')
      credit(world, modes.find(({ name }) => name === order.orderPayName)?.strategy ?? '', order.orderMoneyPay)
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

/** An order that is paid anew, or closed, leaves nothing behind that could still be paid. */
function endPayment(world: World, { payId }: Order) {
  if (payId)
    closePayment(paymentByCode(world, payId))
}

/**
 * Pays for some orders with the mode that the request names: a fresh checkout, or one order that was left unpaid. The
 * answer is what the app's pay channel wants.
 */
export function payOrders(request: Pick<DemoRequest, 'world' | 'data' | 'headers'>, orders: Order[]) {
  if (orders.every(({ payTime }) => payTime))
    return { paycode: orders[0].payId, state: '1' } // asked a second time
  if (orders.some(({ receivingStatus }) => receivingStatus !== states.toPay))
    throw new Refusal('订单已关闭，请重新购买')
  orders.forEach(order => endPayment(request.world, order))
  const payment = openPayment(request.world, {
    money: roundMoney(orders.reduce((sum, { orderMoneyPay }) => sum + orderMoneyPay, 0)),
    title: orders[0].deputys[0].commodityName,
    onPaid: () => orders.forEach(order => order.receivingStatus === states.toPay && moveOn(order, stateAfterPaying(order))),
  })
  const mode = modes.find(({ id }) => String(id) === String(request.data.payId))
  for (const order of orders)
    Object.assign(order, { payId: payment.paycode, orderPayType: mode?.type ?? '', orderPayName: mode?.name ?? '' })
  return payWith(request, payment)
}
