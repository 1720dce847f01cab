/*
 * Sells one product from a limited stock and keeps the resulting orders for each world. An order
 * starts unpaid and ends either paid or cancelled. Stock is not stored but worked out from the
 * orders, so an unpaid order already holds its quantity and cancelling gives it back. Buying and
 * paying again share pay, which changes the order once the payment completes.
 */
import type { Service } from '../decoration/services'
import type { DemoRequest, Routes } from '../routes'
import type { World } from '../world'
import { roundMoney } from '../catalogue/money'
import { dateTime } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { startPayment } from '../payments/pay'
import { picture } from '../pictures'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

const offer = { id: '41', title: '明前龙井礼盒 250g 云仓寄存装', coverUrl: picture('teacup-without-handle', 'mint'), price: 168 }
const stockAtFirst = 40

const states = { unpaid: 0, paid: 1, cancelled: 2 }

/**
 * Shared by the first order and the link in services, so that the link finds it.
 */
const pastPaycode = 'PAY41010001'

/**
 * The unit price is text with two decimals, while payMoney is a number: three boxes give '168.00'
 * and 504. The payTime key is typed here so that pay can fill it later.
 */
function newOrder(paycode: string, qty: number, time: number) {
  return {
    paycode,
    state: states.unpaid,
    repertoryId: offer.id,
    commodityPhoto: offer.coverUrl,
    commodityName: offer.title,
    commodityPrice: offer.price.toFixed(2),
    commodityQty: qty,
    payMoney: roundMoney(offer.price * qty),
    createTime: dateTime(time),
    payTime: undefined as string | undefined,
  }
}

type WarehouseOrder = ReturnType<typeof newOrder>

const ordersOf = defineState(world => isNewcomer(world) ? [] : [newOrder(pastPaycode, 3, Date.now() - 2 * 3_600_000)])

function orderAsked(world: World, paycode: unknown) {
  const order = ordersOf(world).find(order => order.paycode === paycode)
  if (!order)
    throw new Refusal('订单不存在')
  return order
}

/**
 * Cancelling and paying again both go through here, so a paid or cancelled order cannot change
 * state. The stored object is returned, and the caller changes it directly.
 */
function unpaidOrder(world: World, paycode: unknown) {
  const order = orderAsked(world, paycode)
  if (order.state !== states.unpaid)
    throw new Refusal(order.state === states.paid ? '订单已付款' : '订单已取消')
  return order
}

/**
 * Without a quantity, 1 is meant. Fractions and text that is no number are refused. With the first
 * order of 3 still open, 40 - 3 = 37 can be bought.
 */
function quantityAsked({ world, data }: DemoRequest) {
  const qty = Number(data.qty ?? 1)
  const taken = ordersOf(world).filter(({ state }) => state !== states.cancelled).reduce((sum, { commodityQty }) => sum + commodityQty, 0)
  if (data.repertoryId !== offer.id)
    throw new Refusal('云仓商品不存在')
  if (!Number.isInteger(qty) || qty < 1)
    throw new Refusal('购买数量不正确')
  if (qty > stockAtFirst - taken)
    throw new Refusal('云仓库存不足')
  return qty
}

function pay(request: DemoRequest, order: WarehouseOrder) {
  // The state is checked again on completion, because the order may have been cancelled since the
  // payment began. It also keeps a second completion from changing payTime.
  const onPaid = () => order.state === states.unpaid && Object.assign(order, { state: states.paid, payTime: dateTime(Date.now()) })
  return startPayment(request, { money: order.payMoney, title: order.commodityName, onPaid })
}

/** Stock that is bought, and stays in the platform's warehouse. */
export const routes: Routes = {
  'POST customer/api/repertory/buy/pre': request => ({ repertory: offer, payMoney: roundMoney(offer.price * quantityAsked(request)) }),
  'POST customer/api/repertory/buy': (request) => {
    const order = newOrder('', quantityAsked(request), Date.now())
    const answer = pay(request, order)
    // The paycode comes from the started payment, so the order is stored only now. It must remain
    // the same object, since onPaid already holds it; a copy in the list would stay unpaid.
    ordersOf(request.world).push(Object.assign(order, { paycode: answer.paycode }))
    return answer
  },
  'GET customer/api/repertory/order/detail/:id': ({ world, params }) => ({ data: orderAsked(world, params.id) }),
  'POST customer/api/repertory/cancel/pay/:paycode': ({ world, params }) => {
    unpaidOrder(world, params.paycode).state = states.cancelled
    return {}
  },
  'POST customer/api/repertory/re/pay': request => pay(request, unpaidOrder(request.world, request.data.paycode)),
}

export const services: Service[] = [
  { group: 'shopping', text: '云仓囤货', icon: 'box-3-line', link: toPage(`/pages/systemPay/yuncang/previewOrder?repertoryId=${offer.id}&qty=2`) },
  { group: 'shopping', text: '云仓订单', icon: 'inventory-line', link: toPage(`/pages/systemPay/yuncang/order/details/index?id=${pastPaycode}`) },
]
