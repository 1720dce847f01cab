/*
 * Carries out what a buyer may ask of an order, and tells how its parcel travels. Each move
 * between states goes through `change`, which refuses before it touches the order, so the refund
 * calls write their own fields only after it. `changeAddress` keeps the state and alters just the
 * receiver, while `travelOf` only reads, working out the parcel's way from the order's times.
 */
import type { Travel } from '../../src/common/api/orders'
import type { World } from '../world'
import type { Order, OrderState } from './order'
import { knownReceiver } from '../addresses'
import { dateTime, hourMs } from '../catalogue/time'
import { Refusal } from '../routes'
import { moveOn, states } from './order'

/** Moves an order on as its buyer asks, if its state allows that. */
function change(order: Order, from: OrderState[], to: OrderState, refusal: string) {
  if (!from.includes(order.receivingStatus))
    throw new Refusal(refusal)
  moveOn(order, to)
}

/**
 * The refusal is worded beforehand and used only if the order no longer waits for payment;
 * `payTime` tells a paid order from one that closed unpaid.
 */
export const cancel = (order: Order) => change(order, [states.toPay], states.closed, order.payTime ? '订单已付款，不能取消' : '订单已关闭')

export const receive = (order: Order) => change(order, [states.toReceive], states.toReview, order.receivingTime ? '订单已确认收货' : '订单尚未发货')

export function askRefund(order: Order, reason: string) {
  change(order, [states.toShip, states.toUse], states.refunding, '该订单不能申请退款')
  Object.assign(order, { orderRefundStatus: 1, updateRemarks: reason } satisfies Partial<Order>)
}

export function withdrawRefund(order: Order) {
  // An order with a `verifyCode` returns to `toUse` and any other to `toShip`, the two states that
  // `askRefund` starts from.
  change(order, [states.refunding], order.verifyCode ? states.toUse : states.toShip, '退款已处理，不能取消')
  Object.assign(order, { orderRefundStatus: 0, updateRemarks: undefined } satisfies Partial<Order>)
}

/** Before it is shipped, a parcel can be sent elsewhere, once. */
export function changeAddress(world: World, order: Order, addressId: unknown) {
  const { name, phone, nameExt, address } = knownReceiver(world, addressId)
  const receivingAddress = `${nameExt} ${address}`
  // `updateAddressTime` doubles as the mark that the one change has been made.
  if (order.receivingStatus !== states.toShip || order.updateAddressTime)
    throw new Refusal('收货地址只能在发货前修改一次')
  const change: Partial<Order> = { receivingName: name, receivingPhone: phone, receivingAddress, updateAddressTime: dateTime(Date.now()) }
  Object.assign(order, change)
}

/** What a carrier writes about a parcel, by the hours since it was handed over. */
const stations: [hours: number, status: string][] = [
  [0, '【长沙市】商家已发货，包裹等待揽收'],
  [3, '【长沙市】迅达速运 已揽收'],
  [9, '【长沙市】快件已到达 长沙转运中心'],
  [16, '【长沙市】快件离开 长沙转运中心，发往 岳麓营业点'],
  [23, '【长沙市】快件已到达 岳麓营业点，正在安排派送'],
  [25, '【长沙市】快递员 周师傅 正在派送，电话 400-000-1200'],
]

/** The way of a parcel so far, the newest first. */
export function travelOf({ deliverTime, receivingTime, expressName, expressNumber }: Order, now = Date.now()): Travel {
  const shipped = new Date(deliverTime ?? now).getTime()
  const entry = (time: string, status: string) => ({ id: time, time, ftime: time, status })
  const until = receivingTime ?? dateTime(now)
  // Times are compared as text, which needs `dateTime` to write them so that they sort by age. Ten
  // hours after shipping, the entries of 0, 3 and 9 hours show; once the parcel is received,
  // stations after that time stay out.
  const seen = stations.map(([hours, status]) => entry(dateTime(shipped + hours * hourMs), status)).filter(({ time }) => time <= until)
  return {
    expName: expressName,
    number: expressNumber,
    logo: '/static/images/logo.png',
    list: [...seen, ...receivingTime ? [entry(receivingTime, '【长沙市】包裹已签收，感谢您的信任')] : []].reverse(),
  }
}
