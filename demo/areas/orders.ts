import type { Routes } from '../routes'
import { orderAsked, orderCounts, ordersOf, payOrders } from '../orders'
import { askRefund, cancel, changeAddress, receive, travelOf, withdrawRefund } from '../orders/changes'
import { paymentByCode } from '../payments'
import { checkPayRequest } from '../payments/pay'
import { guest, paged } from '../routes'

/** The shop's words, by their values. A colour of "0" makes them stand out. */
const dictionaries: Record<string, Record<string, string>> = {
  order_receiving_status: { 0: '待付款', 1: '待发货', 2: '待收货', 3: '待评价', 4: '已完成', 5: '已关闭', 6: '退款中', 10: '待使用', 30: '已付款' },
  order_refund_status: { 0: '退款已撤销', 1: '退款处理中', 2: '已退款', 3: '退款被拒绝', 4: '退货中', 5: '已退货' },
  h_order_cancel: { 0: '不想要了', 1: '商品规格或数量选错了', 2: '收货地址填错了', 3: '忘记使用优惠券', 4: '其他渠道价格更低', 5: '其他原因' },
}

const settled = ['已完成', '已关闭']

/** What has been ordered, and what a buyer can do about it. */
export const orders: Routes = {
  'GET system/dict/data/type/:type': guest(({ params }) => ({
    data: Object.entries(dictionaries[params.type] ?? {}).map(([dictValue, dictLabel], dictCode) =>
      ({ dictValue, dictLabel, dictCode, cssClass: settled.includes(dictLabel) ? '1' : '0' })),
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
