/*
 * Turns a fixed table of purchases into orders of a world, dated back from the present moment.
 * Each row becomes a purchase, is priced by `priceOrder` and stored by `writeOrder`, and is then
 * given its past: creation time, ids, states, payment and refunds. The sequence matters, because
 * later steps read what earlier ones set, such as the name of the payment type or the time of
 * shipping.
 */
import type { Answer } from '../catalogue/forms'
import type { World } from '../world'
import type { Order, OrderState } from './order'
import type { Purchase } from './purchase'
import { filledFormsOf, submitForm } from '../catalogue/forms'
import { dateTime, dayMs } from '../catalogue/time'
import { toPoint } from '../maps/ground'
import { openPayment } from '../payments'
import { modes } from '../payments/modes'
import { pickupPoints } from './delivery'
import { writePastRefunds } from './line-refunds'
import { enter, markPaid, stateAfterPaying, states, whenClosed } from './order'
import { priceOrder } from './pricing'
import { lineOf } from './purchase'
import { refundOrder } from './refund'
import { writeOrder } from './write'

interface PastOrder {
  lines: [skuId: string, count: number][]
  state: OrderState
  /**
   * May be a fraction: 0.3 is a little over seven hours ago.
   */
  daysAgo: number
  way?: number
  pay?: [type: string, name: string]
  remark?: string
  /** Answers to the form of its first goods. */
  answers?: Answer[]
  /** Money was asked back for some of its lines. */
  hasRefunds?: boolean
}

/**
 * These pairs hold `orderPayType` and `orderPayName`. For unpaid rows the name also finds the
 * payment's mode, so it has to be spelled as in `modes`.
 */
const balance: [string, string] = ['SYS', '余额支付']
const wechat: [string, string] = ['WX', '微信支付']
const alipay: [string, string] = ['ZFB', '支付宝']
const transfer: [string, string] = ['OFFLINE', '银行转账']
const cash: [string, string] = ['CASH', '货到付款']

/**
 * The first two characters of the first answer's `formOptionsId` serve as the form's id, here
 * `71`.
 */
const engraving: Answer[] = [
  { formOptionsId: '711', vle: '小满的杯子' },
  { formOptionsId: '712', formOptionsInfoId: '7122', formOptionsInfoIdText: '手写体' },
  { formOptionsId: '713', formOptionsInfoId: '7131', formOptionsInfoIdText: '礼盒包装' },
]

/** A year of a shopper who likes to eat well. Every state occurs, and the newest orders wait for something. */
const past: PastOrder[] = [
  { lines: [['300601', 1]], state: states.toPay, daysAgo: 0.01, pay: wechat },
  { lines: [['400101', 1]], state: states.toPay, daysAgo: 0.3, pay: transfer },
  { lines: [['200401', 1]], state: states.toPay, daysAgo: 0.4, pay: cash },
  { lines: [['100801', 1], ['100401', 2]], state: states.toShip, daysAgo: 0.6, remark: '放门口就好，谢谢' },
  { lines: [['900101', 2]], state: states.toUse, daysAgo: 0.7, way: 2 },
  { lines: [['500102', 1]], state: states.toReceive, daysAgo: 2, pay: wechat },
  { lines: [['300501', 1]], state: states.toReceive, daysAgo: 3, answers: engraving },
  { lines: [['300101', 1], ['300201', 1]], state: states.toReview, daysAgo: 6 },
  { lines: [['600101', 1]], state: states.refunding, daysAgo: 7 },
  { lines: [['200101', 1], ['200501', 1], ['200601', 2], ['200902', 1], ['200201', 3]], state: states.toReview, daysAgo: 12, pay: alipay, hasRefunds: true },
  { lines: [['200101', 2]], state: states.completed, daysAgo: 21, pay: wechat },
  { lines: [['400201', 1]], state: states.closed, daysAgo: 30 },
  { lines: [['100101', 1]], state: states.completed, daysAgo: 34, way: 5 },
  { lines: [['700401', 2]], state: states.completed, daysAgo: 41, pay: alipay },
  { lines: [['900302', 2], ['900101', 1]], state: states.completed, daysAgo: 48, way: 2, pay: wechat },
  { lines: [['300901', 3]], state: states.completed, daysAgo: 55 },
  { lines: [['800301', 1]], state: states.closed, daysAgo: 63, pay: wechat },
  { lines: [['500401', 2], ['500101', 1]], state: states.completed, daysAgo: 77 },
  { lines: [['200801', 1]], state: states.completed, daysAgo: 96, pay: alipay, remark: '送长辈，请附手提袋' },
  { lines: [['600501', 1]], state: states.completed, daysAgo: 118 },
  { lines: [['300701', 1], ['300801', 2]], state: states.completed, daysAgo: 139, pay: wechat },
  { lines: [['700601', 2]], state: states.completed, daysAgo: 160 },
  { lines: [['200502', 1], ['201101', 2]], state: states.completed, daysAgo: 188, pay: alipay },
  { lines: [['800201', 1]], state: states.completed, daysAgo: 214, pay: wechat },
  { lines: [['100901', 2]], state: states.completed, daysAgo: 246 },
]

/** Days after which the store has been paid, has shipped, and has been told that all is well. */
const pace = [0.0007, 0.6, 3.4]

/** The states that an order has gone through before it reached its present one. */
function statesUpTo(order: Order, state: OrderState): OrderState[] {
  // Neither state has steps behind it, so a closed order of this history was never paid and gets
  // no `payTime`.
  if (state === states.toPay || state === states.closed)
    return []
  const paid = stateAfterPaying(order)
  // A refunding order stops at its paid state: it gets a `payTime` but no `deliverTime`.
  if (state === paid || state === states.refunding)
    return [paid]
  // A parcel that is completed gives toShip, toReceive, completed, while one still under way gives
  // toShip, toReceive. An order with a code skips shipping: toUse, completed. There are at most
  // three steps, one for each entry of `pace`.
  return paid === states.toShip && state !== states.toReceive ? [paid, states.toReceive, state] : [paid, state]
}

function purchaseOf(world: World, { lines, way = 1, answers }: PastOrder): Purchase {
  const bought = lines.map(([skuId, count]) => lineOf(skuId, count))
  const [{ sku, count }] = bought
  // The answers must be filed before pricing, because `priceOrder` looks up the form by
  // specification and count to add its extra cost and its `formJson`.
  if (answers)
    submitForm(world, { proId: sku.product.id, skuId: sku.id, subType: 1, formId: answers[0].formOptionsId.slice(0, 2), proSize: count, list: answers })
  // `coupons` is an empty list and not left out, since a purchase that says nothing about coupons
  // leaves the choice to the shop.
  return { lines: bought, receivingType: way, receivedId: '1', coupons: [] }
}

/** Where and when an order of the last days is collected. */
function collected(storeId: string, created: number) {
  // Without a pickup point the result is undefined, and the order is written without a pickup.
  const [point] = pickupPoints(storeId, toPoint({ x: 0, y: 0 }))
  // The day is two days after ordering, but no later than tomorrow. An order from 0.7 days ago
  // would reach 1.3 days ahead, so it gets tomorrow; one from 48 days ago keeps its own date in
  // the past.
  return point && { [storeId]: { point, time: `${dateTime(Math.min(created + 2 * dayMs, Date.now() + dayMs)).slice(0, 10)} 10:00` } }
}

function write(world: World, entry: PastOrder, index: number): Order {
  const { state, daysAgo, remark, pay: [orderPayType, orderPayName] = balance } = entry
  // Orders older than two days move forward by 0 to 11 hours, depending on their row, so that they
  // don't all share one time of day. Row 7, at 6 days, gets 35 % 12 = 11 hours and ends up about
  // 5.54 days old. Newer rows keep their exact age.
  const created = Date.now() - (daysAgo - (daysAgo > 2 ? index * 5 % 12 / 24 : 0)) * dayMs
  const purchase = purchaseOf(world, entry)
  // Only the first store's group is written, so the goods of a row must all come from one store.
  const [group] = priceOrder(world, purchase).groups
  const storeId = group.store.id
  const order = writeOrder(world, group, purchase, {
    remarks: remark ? { [storeId]: remark } : undefined,
    pickups: purchase.receivingType === 2 ? collected(storeId, created) : undefined,
  })
  // The order has its form by now. Removing the filed answers keeps them from being picked up by a
  // later purchase of the same specification.
  filledFormsOf(world).delete(purchase.lines[0].sku.id)

  Object.assign(order, {
    createTime: dateTime(created),
    orderId: `${dateTime(created).replace(/\D/g, '')}${order.id.slice(-4)}`,
    orderPayType,
    orderPayName,
  } satisfies Partial<Order>)
  // `enter` is used and not `moveOn`, so these steps start no timers and run no payment effects.
  // Their times are in the past, and `enter` keeps the first time it writes for each field.
  statesUpTo(order, state).forEach((step, i) => enter(order, step, created + pace[i] * dayMs))
  // Sets the final state for rows without steps, and for refunding ones, whose only step is the
  // paid state.
  order.receivingStatus = state
  if (state === states.toPay) {
    // An unpaid order stays payable: when the money arrives, `markPaid` moves it on as long as it
    // still waits for payment.
    const payment = openPayment(world, { money: order.orderMoneyPay, title: order.deputys[0].commodityName, onPaid: payment => markPaid(order, payment) })
    payment.mode = modes.find(({ name }) => name === orderPayName)
    order.payId = payment.paycode
  }
  else if (order.payTime) {
    // `toFixed` drops the fraction of a millisecond that fractional days can leave in `created`.
    order.payId = `PAY${created.toFixed()}${order.id.slice(-4)}`
  }
  if (state === states.refunding)
    Object.assign(order, { orderRefundStatus: 1, updateRemarks: '不想要了' } satisfies Partial<Order>)
  if (state === states.completed)
    order.deputys.forEach(line => line.status = 1)
  // Needs the `deliverTime` and `orderPayName` set above, and a row with at least five lines.
  if (entry.hasRefunds)
    writePastRefunds(world, order)
  // An order has one such callback, so this replaces any set before. `moveOn` runs it once when
  // the order closes.
  whenClosed(order, () => refundOrder(world, order))
  return order
}

/** What the shopper ordered before they opened the demo. */
export const pastOrders = (world: World) => past.map((order, index) => write(world, order, index))
