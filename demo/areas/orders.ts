/*
 * Lists a buyer's orders and carries out what the buyer does with them. An id can belong to a
 * reservation or to a plain order: detail, cancelling and paying again look for a reservation
 * first and fall back to the order. The remaining changes look up the order and hand it to the
 * functions that alter it. The labels for states, refunds and reasons for cancelling are declared
 * here too, as dictionaries.
 */
import type { Service } from '../decoration/services'
import type { Dictionaries } from '../dictionaries'
import type { Routes } from '../routes'
import { cancelReservation, orderBeneath, repayReservation, reservationOf } from '../booking/reservations'
import { toPage } from '../decoration/links'
import { orderAsked, orderCounts, ordersOf, payOrders } from '../orders'
import { askRefund, cancel, changeAddress, receive, travelOf, withdrawRefund } from '../orders/changes'
import { paymentByCode } from '../payments'
import { paged } from '../routes'

/**
 * Each entry is found by its `value`, not by its position: the order states jump from 6 to 10 and
 * 30. The receiving states are the numbers that the list route compares with an order's
 * `receivingStatus`, so a value changed here has to change in the orders as well.
 */
export const dictionaries: Dictionaries = {
  order_receiving_status: [
    { value: 0, zh_CN: '待付款', zh_HK: '待付款', en_US: 'To pay' },
    { value: 1, zh_CN: '待发货', zh_HK: '待發貨', en_US: 'To ship' },
    { value: 2, zh_CN: '待收货', zh_HK: '待收貨', en_US: 'To receive' },
    { value: 3, zh_CN: '待评价', zh_HK: '待評價', en_US: 'To review' },
    { value: 4, zh_CN: '已完成', zh_HK: '已完成', en_US: 'Completed', cssClass: '1' },
    { value: 5, zh_CN: '已关闭', zh_HK: '已關閉', en_US: 'Closed', cssClass: '1' },
    { value: 6, zh_CN: '退款中', zh_HK: '退款中', en_US: 'Refunding' },
    { value: 10, zh_CN: '待使用', zh_HK: '待使用', en_US: 'To use' },
    { value: 30, zh_CN: '已付款', zh_HK: '已付款', en_US: 'Paid' },
  ],
  order_refund_status: [
    { value: 0, zh_CN: '退款已撤销', zh_HK: '退款已撤銷', en_US: 'Refund withdrawn' },
    { value: 1, zh_CN: '退款处理中', zh_HK: '退款處理中', en_US: 'Refund requested' },
    { value: 2, zh_CN: '已退款', zh_HK: '已退款', en_US: 'Refunded' },
    { value: 3, zh_CN: '退款被拒绝', zh_HK: '退款被拒絕', en_US: 'Refund refused' },
    { value: 4, zh_CN: '退货中', zh_HK: '退貨中', en_US: 'Returning' },
    { value: 5, zh_CN: '已退货', zh_HK: '已退貨', en_US: 'Returned' },
  ],
  h_order_cancel: [
    { value: 0, zh_CN: '不想要了', zh_HK: '不想要了', en_US: 'I do not want it any more' },
    { value: 1, zh_CN: '商品规格或数量选错了', zh_HK: '商品規格或數量選錯了', en_US: 'Wrong option or quantity' },
    { value: 2, zh_CN: '收货地址填错了', zh_HK: '收貨地址填錯了', en_US: 'Wrong address' },
    { value: 3, zh_CN: '忘记使用优惠券', zh_HK: '忘記使用優惠券', en_US: 'I forgot my coupon' },
    { value: 4, zh_CN: '其他渠道价格更低', zh_HK: '其他渠道價格更低', en_US: 'Cheaper elsewhere' },
    { value: 5, zh_CN: '商品破损或有质量问题', zh_HK: '商品破損或有質量問題', en_US: 'Damaged or faulty' },
    { value: 6, zh_CN: '其他原因', zh_HK: '其他原因', en_US: 'Something else' },
  ],
}

/** What has been ordered, and what a buyer can do about it. */
export const routes: Routes = {
  'GET order/api/main/count': ({ world }) => orderCounts(world),
  'GET order/api/main/list': ({ world, data }) => {
    const { receivingStatus, orderForm } = data
    // Only an absent status means all orders. The test is for `undefined` because 0 is a real
    // state, 待付款: a test for truthiness would answer a request for unpaid orders with every order.
    const inState = ordersOf(world).filter(order => receivingStatus === undefined || order.receivingStatus === Number(receivingStatus))
    // An `orderForm` that is absent or 0 lets all orders through, since `Number(undefined)` is NaN
    // and counts as false. With 1, an order stays if at least one of its `deputys` carries a
    // `formJson`.
    return paged(inState.filter(({ deputys }) => !Number(orderForm) || deputys.some(({ formJson }) => formJson)), data)
  },
  'GET order/api/main/:id': ({ world, params }) => {
    // The reservation has to be tried first, because its answer is built by `orderBeneath` from
    // the reservation. `orderAsked` gets the id only when no reservation has it.
    const reservation = reservationOf(world, params.id)
    return { data: reservation ? orderBeneath(world, reservation) : orderAsked(world, params.id) }
  },
  'GET order/api/main/express/:orderId': ({ world, params }) => {
    const order = orderAsked(world, params.orderId)
    return { data: { travel: travelOf(order), expressWebsite: order.expressWebsite } }
  },

  'POST order/api/main/cancel': ({ world, data }) => {
    const reservation = reservationOf(world, data.orderId)
    // Reservations and orders are cancelled by different functions, and just one of them runs for
    // an id.
    if (reservation)
      cancelReservation(world, reservation)
    else
      cancel(orderAsked(world, data.orderId))
    return {}
  },
  'POST order/api/main/receive': ({ world, data }) => {
    receive(orderAsked(world, data.orderId))
    return {}
  },
  'POST order/api/main/address': ({ world, data }) => {
    changeAddress(world, orderAsked(world, data.orderId), data.addressId)
    return {}
  },
  'POST order/api/main/refund/:orderId': ({ world, params, data }) => {
    // The same path with DELETE withdraws the request again, so the order id is all that is needed
    // to address a refund.
    askRefund(orderAsked(world, params.orderId), data.buyerMsg)
    return {}
  },
  'DELETE order/api/main/refund/:orderId': ({ world, params }) => {
    withdrawRefund(orderAsked(world, params.orderId))
    return {}
  },

  'POST customer/api/order/repayments/:orderId': (request) => {
    const { world, params: { orderId } } = request
    const reservation = reservationOf(world, orderId)
    // `payOrders` takes a list, as several orders can be paid together, so the single order is
    // wrapped. A reservation goes its own way and is not passed on as an order.
    return reservation ? repayReservation(request, reservation) : payOrders(request, [orderAsked(world, orderId)])
  },
  'GET order/api/pay/offline/detail/:payId': ({ world, params }) => {
    const { state, voucherUrl } = paymentByCode(world, params.payId)
    // Reduces the payment to two states: 0 while it is unpaid and 1 for whatever else it may be.
    // The voucher's address is the one stored when the transfer was submitted.
    return { data: { state: state === 'unpaid' ? 0 : 1, voucherUrl } }
  },
}

export const services: Service[] = [
  { group: 'shopping', text: '我的订单', icon: 'file-line', link: toPage('/pages/order/index') },
]
