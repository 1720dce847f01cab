import type { World } from '../world'
import type { Order } from './order'
import { moveMoney } from '../account/wallet'
import { roundMoney } from '../catalogue/money'
import { modes } from '../payments/modes'
import { Refusal } from '../routes'

const refunded = new WeakMap<Order, number>()

/** What was paid for an order and has not gone back yet. */
const refundableOf = (order: Order) => order.payTime ? roundMoney(order.orderMoneyPay - (refunded.get(order) ?? 0)) : 0

/** Pays back some of an order, or the rest. What came through a provider goes back there, and leaves no record. */
export function refundOrder(world: World, order: Order, amount = refundableOf(order)) {
  if (!(amount >= 0 && amount <= refundableOf(order)))
    throw new Refusal('退款金额超过可退金额')
  const strategy = modes.find(({ name }) => name === order.orderPayName)?.strategy
  if (strategy)
    moveMoney(world, { strategy, amount, type: 'refund', remark: `退款：${order.deputys[0].commodityName}`, paycode: order.payId })
  refunded.set(order, (refunded.get(order) ?? 0) + amount)
}
