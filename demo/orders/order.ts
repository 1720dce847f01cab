import type { Order as ApiOrder, OrderDeputy as ApiOrderLine } from '../../src/common/api/orders'
import type { Payment } from '../payments'
import type { Known } from '../records'
import { randomInt } from 'node:crypto'
import { dateTime } from '../catalogue/time'

/** `receivingStatus` of an order. */
export const states = {
  toPay: 0,
  toShip: 1,
  toReceive: 2,
  toReview: 3,
  completed: 4,
  closed: 5,
  refunding: 6,
  /** Paid, and to be used or collected with its code. */
  toUse: 10,
} as const

export type OrderState = typeof states[keyof typeof states]

/** Some pieces of one specification in an order. */
export type OrderLine = Known<ApiOrderLine, {
  id: string
  deputyId: string
  prodId: string
  commodityId: string
  commoditySpecId: string
  commoditySpecName: string
  deputyMoney: number
  refundStatus: number
  status: 0 | 1
}>

/** What one store sells to a shopper in one go. Amounts are yuan. */
export type Order = Known<ApiOrder, {
  id: string
  storeId: string
  storeName: string
  store: { id: string, type: number, name: string, logo: string, hasOwn: 0 | 1 }
  receivingStatus: OrderState
  /** 1 express, 2 self pickup, 3 flash delivery, 4 nothing to deliver, 5 local delivery. */
  receivingType: number
  orderPayType: string
  orderPayName: string
  /** The orders of one checkout share it. */
  payId: string
  orderFreight?: number
  orderDeliveryfee?: number
  orderMoneyPay: number
  createTime: string
  deputys: OrderLine[]
}>

/** What an order took and gives back when it closes: pieces, coupons, points. */
const returns = new WeakMap<Order, () => void>()

export const whenClosed = (order: Order, giveBack: () => void) => void returns.set(order, giveBack)

/** What the money of an order brings about besides its parcel. */
const effects = new WeakMap<Order, () => void>()

export const whenPaid = (order: Order, act: () => void) => void effects.set(order, act)

const isPickup = (order: Order) => order.receivingType === 2 || order.receivingType === 4

/** Where an order goes once its money is there. */
export const stateAfterPaying = (order: Order) => isPickup(order) ? states.toUse : states.toShip

const parcel = (): Partial<Order> => ({
  expressType: 1,
  expressName: '迅达速运',
  expressWebsite: 'https://express.example.com',
  expressNumber: `XD${randomInt(1e11, 1e12)}`,
})

/** Writes down that an order has reached a state at some time. */
export function enter(order: Order, state: OrderState, time = Date.now()) {
  order.receivingStatus = state
  if (state === states.toShip || state === states.toUse)
    order.payTime ??= dateTime(time)
  if (state === states.toUse)
    order.verifyCode ??= String(randomInt(1e9, 1e10))
  if (state === states.toReceive) {
    order.deliverTime ??= dateTime(time)
    if (order.receivingType === 1)
      Object.assign(order, parcel())
  }
  if (state === states.toReview || state === states.completed)
    order.receivingTime ??= dateTime(time)
}

/** Time until the store has handed a paid order to the carrier. */
const shipAfterMs = 60_000
/** Time until the store has agreed to a refund. */
const refundAfterMs = 3 * 60_000
/** Time that a shopper has to pay. */
const payWithinMs = 30 * 60_000

/** Moves an order on later, if it is still as it is now. */
function later(order: Order, time: number, state: OrderState) {
  const { receivingStatus } = order
  setTimeout(() => order.receivingStatus === receivingStatus && moveOn(order, state), time).unref()
}

const heldBack = new WeakSet<Order>()

/** The store ships it only after `release`. */
export const holdBack = (order: Order) => void heldBack.add(order)

export function release(order: Order) {
  if (heldBack.delete(order) && order.receivingStatus === states.toShip)
    later(order, shipAfterMs, states.toReceive)
}

/** The order reaches its next state, with everything that this brings about. */
export function moveOn(order: Order, state: OrderState) {
  if (state === states.closed) {
    returns.get(order)?.()
    returns.delete(order)
  }
  if (order.receivingStatus === states.toPay && state === stateAfterPaying(order))
    effects.get(order)?.()
  enter(order, state)
  if (state === states.toPay)
    later(order, payWithinMs, states.closed)
  if (state === states.toShip && !heldBack.has(order))
    later(order, shipAfterMs, states.toReceive)
  if (state === states.refunding)
    later(order, refundAfterMs, states.closed)
}

/** The order names this payment from now on. */
export function payingWith(order: Order, { paycode, mode }: Pick<Payment, 'paycode' | 'mode'>) {
  order.payId = paycode
  if (mode)
    Object.assign(order, { orderPayType: mode.type, orderPayName: mode.name } satisfies Partial<Order>)
}

/** The first payment to arrive pays the order. The money of any later one is taken all the same. */
export function markPaid(order: Order, payment: Payment) {
  if (order.receivingStatus !== states.toPay)
    return
  payingWith(order, payment)
  moveOn(order, stateAfterPaying(order))
}
