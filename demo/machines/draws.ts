/*
 * Holds a world's beer orders in one list, both the draws that machines offer for payment and the
 * caller's past orders, and prices and pays the draws. A draw has no createTime until it is paid
 * with money or an account, and that field alone decides whether beerOrdersOf shows it. payDraw
 * either redeems a pickup code or takes a deduction from an account and opens a payment for the
 * rest. The records are changed in place, so later lookups rely on the list being the same one.
 */
import type { BeerPayInfo, BeerPickupOrder } from '../../src/common/api/beer'
import type { Known } from '../records'
import type { DemoRequest } from '../routes'
import type { World } from '../world'
import { checkPayPassword } from '../account/shopper'
import { accountOf, moveMoney } from '../account/wallet'
import { roundMoney } from '../catalogue/money'
import { hoursFromNow } from '../catalogue/time'
import { openPayment, settle } from '../payments'
import { modeAsked, startPayment } from '../payments/pay'
import { picture } from '../pictures'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { daysAgo } from './ground'

const states = { unpaid: 0, dispensing: 3, drawn: 4, expired: 5, toDraw: 6, cancelled: 7 }

/** The pay mode that stands for a pickup code. */
const redeemPayId = '25'

type BeerOrder = Known<BeerPickupOrder, { orderStatus: number, orderMoney: number }> & { name: string }

const mug = picture('beer-mug', 'cream', 240, 240)
const mugs = picture('clinking-beer-mugs', 'sand', 240, 240)

/** Draws that machines show a code for. Whoever scans one may pay it. The cellar covers all but the keg. */
const waitingDraws = (): BeerOrder[] => [
  { orderId: '7001', name: '原浆小麦 500ml', skuSpec: 500, orderMoney: 18, skuPic: mug },
  { orderId: '7002', name: '原浆小麦 派对桶 20L', skuSpec: 20000, orderMoney: 428, skuPic: mugs },
  { orderId: '7003', name: '桂花精酿 1L', skuSpec: 1000, orderMoney: 36, skuPic: mugs },
].map(draw => ({ ...draw, orderStatus: states.unpaid }))

function pastOrders(): BeerOrder[] {
  // Codes expire seven days after payment. A negative count of days lies ahead: an order paid 1
  // day ago gets daysAgo(-6), about six days from now.
  const paid = (days: number) => ({ createTime: daysAgo(days), payTime: daysAgo(days), expiredTime: daysAgo(days - 7) })
  // Bought as a code from the cellar: the full price is paid, nothing is discounted, and no
  // useTime is set.
  const forLater = (days: number, verifyCode: string, orderMoney: number) => ({ ...paid(days), verifyCode, orderMoney, payMoney: orderMoney, discountMoney: 0, payName: '我的酒窖' })
  const drawn = (days: number) => ({ ...paid(days), useTime: daysAgo(days), payName: '余额支付', payMoney: 0 })
  return [
    { orderId: '6108', orderStatus: states.toDraw, name: '原浆小麦 500ml', skuSpec: 500, skuPic: mug, ...forLater(1, 'K7M2QX', 18) },
    { orderId: '6107', orderStatus: states.drawn, name: '原浆小麦 1L', skuSpec: 1000, skuPic: mug, orderMoney: 28, discountMoney: 28, ...drawn(2) },
    { orderId: '6106', orderStatus: states.drawn, name: '原浆小麦 330ml', skuSpec: 330, skuPic: mug, orderMoney: 12, discountMoney: 12, ...drawn(2) },
    { orderId: '6105', orderStatus: states.toDraw, name: '提酒 36 元', ...forLater(3, 'B9T4WD', 36) },
    { orderId: '6104', orderStatus: states.dispensing, name: '黑啤 500ml', skuSpec: 500, skuPic: mugs, orderMoney: 22, discountMoney: 0, payMoney: 22, payName: '银行卡快捷支付', ...paid(5) },
    { orderId: '6103', orderStatus: states.drawn, name: '桂花精酿 1L', skuSpec: 1000, skuPic: mugs, orderMoney: 36, discountMoney: 36, ...drawn(17) },
    { orderId: '6102', orderStatus: states.cancelled, name: '原浆小麦 500ml', skuSpec: 500, skuPic: mug, ...forLater(27, 'H3N8CF', 18) },
    { orderId: '6101', orderStatus: states.expired, name: '提酒 20 元', ...forLater(36, 'R5P6ZA', 20) },
  ]
}

const ordersIn = defineState(world => [...waitingDraws(), ...isNewcomer(world) ? [] : pastOrders()])

/** The caller's own orders, the newest first. */
export const beerOrdersOf = (world: World) => ordersIn(world).filter(({ createTime }) => createTime).sort((a, b) => b.createTime!.localeCompare(a.createTime!))

/**
 * Ids are compared strictly, so the text '7001' is found and the number 7001 is not. Unlike
 * beerOrdersOf, this also finds draws that nobody has paid.
 */
export function beerOrderAsked(world: World, id: unknown) {
  const order = ordersIn(world).find(({ orderId }) => orderId === id)
  if (!order)
    throw new Refusal('订单不存在')
  return order
}

/**
 * Both priceDraw and payDraw come through here, so a draw that has left the unpaid state can be
 * neither priced nor paid again.
 */
function unpaidDraw(world: World, id: unknown) {
  const draw = beerOrderAsked(world, id)
  if (draw.orderStatus !== states.unpaid)
    throw new Refusal('该订单已支付，请在酒机上重新下单')
  return draw
}

/**
 * Takes no more than the price and no more than the balance: a draw of 18 against a balance of 10
 * gives 10, against 50 it gives 18. Without a strategy it is 0.
 */
const deductionOf = (world: World, { orderMoney }: BeerOrder, strategy?: string) => strategy ? Math.min(orderMoney, accountOf(world, strategy).money) : 0

export function priceDraw({ world, data }: Pick<DemoRequest, 'world' | 'data'>) {
  const draw = unpaidDraw(world, data.orderId)
  const { orderMoney, skuPic, skuSpec } = draw
  // Type 1 picks the first account and type 2 the second. Type 0, a missing type or another number
  // gives undefined and so no deduction. Nothing is moved here, only worked out.
  const discountMoney = deductionOf(world, draw, [undefined, 'jiujiao', 'jiuquan'][Number(data.type)])
  // This is a suggestion that does not depend on the type asked for: the first of the two accounts
  // with money in it, or undefined when both are empty.
  const discountStrategy = ['jiujiao', 'jiuquan'].find(strategy => accountOf(world, strategy).money > 0)
  return { orderMoney, discountMoney, payMoney: roundMoney(orderMoney - discountMoney), skuPic, skuSpec, discountStrategy } satisfies BeerPayInfo
}

/**
 * The given fields are spread last, so they win over the defaults.
 */
function markDrawn(order: BeerOrder, fields: Partial<BeerOrder>) {
  Object.assign(order, { orderStatus: states.drawn, useTime: hoursFromNow(0), ...fields })
}

/** The beer was paid when the code was bought: the draw is no order of its own. */
function redeem(world: World, draw: BeerOrder, code: unknown) {
  // Only the caller's own orders are searched, and lower case is accepted: 'k7m2qx' finds order
  // 6108.
  const order = beerOrdersOf(world).find(({ verifyCode }) => verifyCode === String(code).toUpperCase())
  if (!order)
    throw new Refusal('核销码不存在')
  if (order.orderStatus !== states.toDraw)
    throw new Refusal('核销码已使用或已过期')
  // A code may be worth more than the draw, but it is used up whole: the code for 36 pays a draw
  // of 18 and is then spent.
  if (order.orderMoney < draw.orderMoney)
    throw new Refusal('核销码的金额不足以支付本单')
  markDrawn(order, {})
  // The draw gets no createTime, which keeps it out of the caller's orders; only the order that
  // held the code shows there.
  markDrawn(draw, {})
  return {}
}

export function payDraw(request: Pick<DemoRequest, 'world' | 'data' | 'headers'>) {
  const { world, data } = request
  const draw = unpaidDraw(world, data.orderId)
  // This comes before the mode is checked, so a code needs no mode of type SYS or FAST.
  if (String(data.payId) === redeemPayId)
    return redeem(world, draw, data.verifyCode)

  const strategy = data.discountStrategy
  const mode = modeAsked(data)
  if (!mode || !['SYS', 'FAST'].includes(mode.type))
    throw new Refusal('请选择支付方式')
  if (strategy && !['jiujiao', 'jiuquan'].includes(strategy))
    throw new Refusal('该账户不能抵扣')
  const discountMoney = deductionOf(world, draw, strategy)
  const money = roundMoney(draw.orderMoney - discountMoney)

  function onPaid() {
    // A bank's word takes a while, and the account may hold less by then
    if (strategy)
      moveMoney(world, { strategy, amount: -Math.min(discountMoney, accountOf(world, strategy).money), type: 'deduction', remark: draw.name })
    // Setting createTime is what turns the machine's draw into one of the caller's orders.
    markDrawn(draw, { payMoney: money, discountMoney, payName: mode!.name, createTime: hoursFromNow(0), payTime: hoursFromNow(0) })
  }

  if (money)
    return startPayment(request, { money, title: draw.name, onPaid })
  // Reached only when the deduction covers the whole price, such as 18 from a balance of 50.
  // startPayment is not called then, so the password has to be checked here, before anything is
  // settled.
  if (mode.type === 'SYS')
    checkPayPassword(world, data.payword)
  // A payment of 0 is still opened, so that onPaid has a payment to hang on and the caller gets a
  // paycode as usual.
  const payment = openPayment(world, { money, title: draw.name, onPaid })
  settle(payment)
  return { paycode: payment.paycode }
}
