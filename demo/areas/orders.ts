import type { Routes } from '../routes'
import { orderAsked, orderCounts, ordersOf, payOrders } from '../orders'
import { askRefund, cancel, changeAddress, receive, travelOf, withdrawRefund } from '../orders/changes'
import { paymentByCode } from '../payments'
import { checkPayRequest } from '../payments/pay'
import { guest, paged } from '../routes'

/** The shop's words by their values, in Chinese and in English. */
const dictionaries: Record<string, Record<string, [chinese: string, english: string]>> = {
  order_receiving_status: {
    0: ['待付款', 'To pay'],
    1: ['待发货', 'To ship'],
    2: ['待收货', 'To receive'],
    3: ['待评价', 'To review'],
    4: ['已完成', 'Completed'],
    5: ['已关闭', 'Closed'],
    6: ['退款中', 'Refunding'],
    10: ['待使用', 'To use'],
    30: ['已付款', 'Paid'],
  },
  order_refund_status: {
    0: ['退款已撤销', 'Refund withdrawn'],
    1: ['退款处理中', 'Refund requested'],
    2: ['已退款', 'Refunded'],
    3: ['退款被拒绝', 'Refund refused'],
    4: ['退货中', 'Returning'],
    5: ['已退货', 'Returned'],
  },
  h_order_cancel: {
    0: ['不想要了', 'I do not want it any more'],
    1: ['商品规格或数量选错了', 'Wrong option or quantity'],
    2: ['收货地址填错了', 'Wrong address'],
    3: ['忘记使用优惠券', 'I forgot my coupon'],
    4: ['其他渠道价格更低', 'Cheaper elsewhere'],
    5: ['其他原因', 'Something else'],
  },
}

/** States that nobody has to do anything about are written in grey. */
const settled = ['已完成', '已关闭']

/** What has been ordered, and what a buyer can do about it. */
export const orders: Routes = {
  'GET system/dict/data/type/:type': guest(({ params, headers }) => ({
    data: Object.entries(dictionaries[params.type] ?? {}).map(([dictValue, [chinese, english]], dictCode) => ({
      dictValue,
      dictLabel: headers.lang === 'en_US' ? english : chinese,
      dictCode,
      cssClass: settled.includes(chinese) ? '1' : '0',
    })),
  })),

  'GET order/api/main/count': ({ world }) => orderCounts(world),
  'GET order/api/main/list': ({ world, data }) => {
    const { receivingStatus } = data
    return paged(ordersOf(world).filter(order => receivingStatus === undefined || order.receivingStatus === Number(receivingStatus)), data)
  },
  'GET order/api/main/:id': ({ world, params }) => ({ data: orderAsked(world, params.id) }),
  'GET order/api/main/express/:orderId': ({ world, params }) => ({ data: { travel: travelOf(orderAsked(world, params.orderId)) } }),

  'POST order/api/main/cancel': ({ world, data }) => {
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
    askRefund(orderAsked(world, params.orderId), data.buyerMsg)
    return {}
  },
  'DELETE order/api/main/refund/:orderId': ({ world, params }) => {
    withdrawRefund(orderAsked(world, params.orderId))
    return {}
  },

  'POST customer/api/order/repayments/:orderId': (request) => {
    const order = orderAsked(request.world, request.params.orderId)
    if (!order.payTime)
      checkPayRequest(request, order.orderMoneyPay)
    return payOrders(request, [order])
  },
  'GET order/api/pay/offline/detail/:payId': ({ world, params }) => {
    const { state, voucherUrl } = paymentByCode(world, params.payId)
    return { data: { state: state === 'unpaid' ? 0 : 1, voucherUrl } }
  },
}
