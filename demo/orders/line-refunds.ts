/*
 * Keeps the refunds that shoppers ask for single lines of an order, and plays the store that
 * decides on them. A request is opened as waiting, and a timer later lets `decide` refuse it, pay
 * it back, or agree and wait for the goods; once these are sent back, a second timer leads to the
 * payment. Each step goes through the local `enter`, which keeps the refund and its order line in
 * accord. When every line has been refunded, the order closes.
 */
import type { Refund as ApiRefund, Carrier } from '../../src/common/api/refunds'
import type { Known } from '../records'
import type { World } from '../world'
import type { Order, OrderLine } from './order'
import Big from 'big.js'
import { dateTime, hourMs } from '../catalogue/time'
import { Refusal } from '../routes'
import { split } from './money'
import { moveOn, states } from './order'
import { refundOrder } from './refund'

/** `refundSts` of a refund, and `refundStatus` of its line. */
const steps = { withdrawn: 0, waiting: 1, agreed: 2, refused: 3, sentBack: 4, arrived: 5 } as const

/** Money asked back for one goods line. */
export type Refund = Known<ApiRefund, {
  refundId: string
  /** 1 only the money, 2 the goods go back. */
  applyType: number
  /**
   * One of `steps`. The line's own `refundStatus` can differ from it while the store waits for
   * goods.
   */
  refundSts: number
  /** 0 open, 1 refunded. */
  returnMoneySts: number
  /**
   * Fixed when the refund is opened, and paid back as it stands.
   */
  refundAmount: number
  buyerMsg: string
  storeId: string
  /**
   * `deputy` is the order's own line object, not a copy, so a status written here shows in the
   * order.
   */
  params: { deputy: OrderLine, store: { type: number } }
}>

export const carriers = ['迅达速运', '飞鸿快递', '四方物流', '青鸟快运', '同城闪送'].map((name, i) => ({ id: i + 1, name } satisfies Carrier))

/** Time that a store takes for each of its decisions. */
export const decidingMs = 8000

/** The one reason that no store accepts. */
const poorReason = '其他渠道价格更低'

/**
 * Keyed by the order object itself, so entries vanish with their order, and a copy of an order has
 * no refunds.
 */
const refunds = new WeakMap<Order, Refund[]>()

export const refundsOn = (order: Order) => refunds.get(order) ?? []

/** A line's share of what was paid for the goods. Delivery comes back with the last line. */
export function paidFor(order: Order, line: OrderLine) {
  // `??` falls back only when `orderFreight` is missing; a freight of 0 counts as 0.
  const forGoods = new Big(order.orderMoneyPay).minus(order.orderFreight ?? order.orderDeliveryfee ?? 0)
  const worth = order.deputys.map(({ deputyMoney, commodityCount }) => new Big(deputyMoney).times(commodityCount))
  // Cents lost in rounding pass on to the next lines, so the shares add up. 80 yuan over three
  // lines worth 30 each gives 26.67, 26.67 and 26.66.
  const shares = split(forGoods.gt(0) ? forGoods : new Big(0), worth)
  // The line must be the very object in `order.deputys`; a copy is not found and the call throws.
  return shares[order.deputys.indexOf(line)].toNumber()
}

function enter(refund: Refund, step: number, more: Partial<Refund> = {}) {
  Object.assign(refund, { refundSts: step }, more)
  // The refund stays at agreed (2) while its line already shows 4, so the two numbers differ until
  // the parcel is reported.
  const isAwaitingGoods = step === steps.agreed && refund.applyType === 2
  refund.params.deputy.refundStatus = isAwaitingGoods ? steps.sentBack : step
}

function open(order: Order, line: OrderLine, { refundId, applyType, buyerMsg }: Pick<Refund, 'refundId' | 'applyType' | 'buyerMsg'>, time: number) {
  const refund: Refund = {
    refundId,
    refundSn: `TK${dateTime(time).replace(/\D/g, '').slice(2, 12)}${refundId}`,
    applyType,
    refundSts: steps.waiting,
    returnMoneySts: 0,
    refundAmount: paidFor(order, line),
    payTypeName: order.orderPayName,
    buyerMsg,
    createTime: dateTime(time),
    storeId: order.storeId,
    params: { deputy: line, store: { type: order.store.type } },
  }
  enter(refund, steps.waiting)
  // Builds a new array, so a list fetched earlier does not change.
  refunds.set(order, [...refundsOn(order), refund])
  return refund
}

function payBack(world: World, order: Order, refund: Refund, time: number) {
  refundOrder(world, order, refund.refundAmount)
  // Must come before the count below, which includes this refund only once `returnMoneySts` is 1.
  enter(refund, refund.applyType === 1 ? steps.agreed : steps.arrived, { returnMoneySts: 1, refundTime: dateTime(time) })
  // A refunded line cannot apply again, so each line counts at most once.
  if (refundsOn(order).filter(({ returnMoneySts }) => returnMoneySts === 1).length === order.deputys.length)
    moveOn(order, states.closed)
}

function decide(world: World, order: Order, refund: Refund, time = Date.now()) {
  // Checked first, so this reason is refused for both types.
  if (refund.buyerMsg === poorReason) {
    enter(refund, steps.refused, { handelTime: dateTime(time), refundExplain: '差价可联系客服补偿，暂不支持因此退款' })
  }
  else if (refund.applyType === 1 || refund.refundSts === steps.sentBack) {
    // Money-only requests are paid at the first decision, returns at the second, after the goods
    // were sent.
    payBack(world, order, refund, time)
  }
  else {
    enter(refund, steps.agreed, {
      receivingName: `${order.storeName}售后`,
      receivingPhone: '400-000-1300',
      receivingAddress: '湖南省长沙市雨花区万家丽路 88 号物流园 3 号仓',
    })
  }
}

/** The store decides after a moment, if the refund is still as it is now. */
function decideLater(world: World, order: Order, refund: Refund) {
  const { refundSts } = refund
  // A withdrawal or other step in the meantime makes the timer do nothing. `unref` lets the
  // process end while it is pending.
  setTimeout(() => refund.refundSts === refundSts && decide(world, order, refund), decidingMs).unref()
}

/**
 * Raised before use, so the first new id is 5201, clear of the 5101 to 5104 of the past refunds.
 */
let lastId = 5200

export function applyForRefund(world: World, order: Order, line: OrderLine, { applyType, buyerMsg }: Record<string, string>) {
  if (order.receivingStatus !== states.toReceive)
    throw new Refusal('该订单不能申请退款')
  // A line can be asked for again after a withdrawal or a refusal.
  if (line.refundStatus !== steps.withdrawn && line.refundStatus !== steps.refused)
    throw new Refusal('该商品已申请退款，请勿重复提交')
  if (!buyerMsg || ![1, 2].includes(Number(applyType)))
    throw new Refusal('请选择退款类型和原因')
  decideLater(world, order, open(order, line, { refundId: String(++lastId), applyType: Number(applyType), buyerMsg }, Date.now()))
}

export function withdraw(refund: Refund, time = Date.now()) {
  // Step 2 alone does not tell a paid refund from one awaiting goods, so `returnMoneySts` decides.
  // Withdrawing still works after the goods were sent, and then cancels the pending decision.
  if (refund.returnMoneySts !== 0 || refund.refundSts === steps.withdrawn || refund.refundSts === steps.refused)
    throw new Refusal('该申请已结束，无需取消')
  enter(refund, steps.withdrawn, { handelTime: dateTime(time) })
}

export function sendBack(world: World, order: Order, refund: Refund, { expressId, expressNumber }: Record<string, string>) {
  const carrier = carriers.find(({ id }) => id === Number(expressId))
  if (refund.applyType !== 2 || refund.refundSts !== steps.agreed)
    throw new Refusal('该申请无需填写物流单号')
  if (!carrier || !expressNumber?.trim())
    throw new Refusal('请填写物流公司和快递单号')
  enter(refund, steps.sentBack, { expressName: carrier.name, expressNo: expressNumber, expressNumber })
  // Starts the second wait, now from step 4, which ends in `payBack`.
  decideLater(world, order, refund)
}

/** What the shopper asked back of one large order, which came through a provider: no account of the shop has moved for it. */
export function writePastRefunds(world: World, order: Order) {
  const shipped = new Date(order.deliverTime!).getTime()
  const ask = (refundId: string, line: number, applyType: number, buyerMsg: string) =>
    open(order, order.deputys[line], { refundId, applyType, buyerMsg }, shipped + (20 + line) * hourMs)
  withdraw(ask('5101', 1, 1, '不想要了'), shipped + 22 * hourMs)
  decide(world, order, ask('5102', 2, 1, poorReason), shipped + 25 * hourMs)
  decide(world, order, ask('5103', 3, 1, '其他原因'), shipped + 26 * hourMs)
  decide(world, order, ask('5104', 4, 2, '商品规格或数量选错了'), shipped + 27 * hourMs)
}
