import type { Order } from '@/common/api/orders'
import type { Refund } from '@/common/api/refunds'
import type { Amount } from '@/common/utils/money'
import { isCode } from '@/common/utils/code'
import { decimal } from '@/common/utils/money'
import { refundStates } from './refunds'
import { orderStates } from './states'

interface AmountRow { label: string, sign: '' | '+' | '-', amount: Amount }

const isEmpty = (value: unknown) => value === undefined || value === null || value === ''

/** The price breakdown of an order. */
export function amountRows(order: Order): AmountRow[] {
  const { orderMoney, orderMoneyCoupon, orderFreight, orderDeliveryfee, orderMoneyCouponSys, orderMoneyDeduction, orderMoneyPay } = order
  const less = (label: string, amount: Amount): AmountRow[] => decimal(amount).eq(0) ? [] : [{ label, sign: '-', amount }]
  return [
    { label: 'order.商品总价', sign: '', amount: orderMoney },
    ...less('order.店铺优惠', orderMoneyCoupon),
    { label: 'order.运费', sign: '+', amount: isEmpty(orderFreight) ? orderDeliveryfee ?? 0 : orderFreight },
    ...less('order.平台优惠', orderMoneyCouponSys),
    ...less('order.抵扣', orderMoneyDeduction),
    { label: isCode(order.receivingStatus, orderStates.closed) ? 'order.amountPayable' : 'order.实付金额', sign: '', amount: orderMoneyPay },
  ]
}

export interface InfoRow {
  label: string
  text?: string
  /** What a tap copies. */
  copy?: string
  /** In place of a text. */
  amount?: Amount
  /** The row offers a look at the proof of a bank transfer. */
  hasVoucher?: boolean
}

type Parcel = Pick<Order, 'expressName' | 'expressWebsite' | 'expressNumber'>

const carrierRows = ({ expressName, expressWebsite, expressNumber }: Parcel): InfoRow[] => [
  { label: 'order.物流公司', text: expressName, copy: expressWebsite },
  { label: 'order.物流单号', text: expressNumber, copy: expressNumber },
]

const filled = (rows: InfoRow[]) => rows.filter(({ text }) => text)

/** Everything else that is known about an order. */
export function infoRows(order: Order): InfoRow[] {
  return [
    { label: 'order.订单备注', text: order.orderRemarks },
    { label: 'order.订单编号', text: order.orderId, copy: order.orderId },
    ...filled([
      { label: 'order.支付流水号', text: order.payId },
      { label: 'order.下单时间', text: order.createTime },
      { label: 'order.付款时间', text: order.payTime },
      { label: 'order.发货时间', text: order.deliverTime },
      { label: 'order.完成时间', text: order.receivingTime },
      { label: 'classify.配送时间', text: order.distributionTime },
    ]),
    { label: 'nearby.支付方式', text: order.orderPayName },
    ...order.orderPayType === 'OFFLINE' ? [{ label: 'nearby.支付凭证', hasVoucher: true }] : [],
    ...filled([...carrierRows(order), { label: 'order.退款原因', text: order.updateRemarks }]),
  ]
}

/** What a buyer has asked back, and what the store said. */
export function refundRows(refund: Refund): InfoRow[] {
  const { buyerMsg, refundAmount, createTime, refundSts, handelTime, refundTime, refundExplain } = refund
  return [
    { label: 'order.退款原因', text: buyerMsg },
    { label: 'order.退款金额', amount: refundAmount ?? '' },
    { label: 'order.申请时间', text: createTime },
    ...isCode(refundSts, refundStates.withdrawn) ? [{ label: 'order.关闭时间', text: handelTime }] : [],
    ...isCode(refundSts, refundStates.refused) ? [{ label: 'order.拒绝时间', text: handelTime }] : [],
    ...filled([{ label: 'order.退款时间', text: refundTime }, { label: 'order.拒绝原因', text: refundExplain }, ...carrierRows(refund)]),
  ]
}
