/*
 * Turns a reward log and its order into rows of label keys and values for a detail page.
 * `receivingFacts` covers the delivery, `amountsOf` the sums, and `factCards` the people and,
 * through `orderFacts`, the order. The functions keep no state. `ifSet` decides which rows vanish
 * when empty; rows written out directly stay even without a text.
 */
import type { TeamOrder, TeamRewardLog } from '@/common/api/team-orders'
import type { Amount } from '@/common/utils/money'
import { isCode } from '@/common/utils/code'
import { decimal } from '@/common/utils/money'
import { paidLabel } from './commission'

/** `label` is the key of its text. */
interface Fact { label: string, text?: string, copy?: string }

/**
 * Rows keep the order in which the keys are written. With { a: 'x', b: '' } only the row for a
 * remains.
 */
const ifSet = (texts: Record<string, string | undefined>): Fact[] =>
  Object.entries(texts).flatMap(([label, text]) => text ? { label, text } : [])

/**
 * Type 1 puts the address before the recipient, type 2 the collector before the address and the
 * time if known. Other types give no rows.
 */
export function receivingFacts({ receivingType, receivingAddress, receivingName, receivingPhone, receivingTime }: TeamOrder): Fact[] {
  const address = { label: 'order.收货地址', text: receivingAddress }
  // Filtering first avoids a stray space when the name or the phone is missing.
  const person = [receivingName, receivingPhone].filter(Boolean).join(' ')
  if (isCode(receivingType, 1))
    return [address, { label: 'order.收货人', text: person }]
  return isCode(receivingType, 2) ? [{ label: 'order.自提人', text: person }, address, ...ifSet({ 'nearby.自提时间': receivingTime })] : []
}

/**
 * Freight and the payable sum are listed even at zero, reductions only when they differ from it.
 * With freight 0, a shop coupon of 5 and no other reductions, three rows remain.
 */
export function amountsOf(order: TeamOrder): { label: string, sign?: string, amount: Amount }[] {
  const reductions = [
    { label: 'order.店铺优惠', sign: '-', amount: order.orderMoneyCoupon },
    { label: 'order.平台优惠', amount: order.orderMoneyCouponSys },
    { label: 'order.抵扣', amount: order.orderMoneyDeduction },
  ]
  return [
    { label: 'order.运费', sign: '+', amount: decimal(order.orderFreight).toFixed() },
    ...reductions.filter(({ amount }) => !decimal(amount).eq(0)),
    { label: paidLabel(order.receivingStatus), amount: order.orderMoneyPay },
  ]
}

function orderFacts(order: TeamOrder): Fact[] {
  return [
    ...ifSet({ 'order.订单备注': order.orderRemarks }),
    { label: 'order.订单编号', text: order.orderId, copy: order.orderId },
    ...ifSet({
      'order.支付流水号': order.payId,
      'order.下单时间': order.createTime,
      'order.付款时间': order.payTime,
      'order.发货时间': order.deliverTime,
      'order.完成时间': order.receivingTime,
      'nearby.支付方式': order.orderPayName,
    }),
  ]
}

/** The cards below the goods: the buyer, who invited them, and the order itself. */
export function factCards(log: TeamRewardLog): { title: string, facts: Fact[] }[] {
  const order = log.params?.order
  const buyer = [
    { label: 'order.昵称', text: log.userNickName },
    { label: 'order.账号', text: log.userName },
    { label: 'order.等级', text: log.userLevelName },
  ]
  const inviter = [
    { label: 'order.昵称', text: log.targetNickName },
    ...ifSet({ 'order.账号': log.targetUserName, 'order.等级': log.targetLevelName }),
  ]
  // A log without an order gets just the first two cards.
  return [
    { title: 'order.下单用户信息', facts: buyer },
    { title: 'order.推荐人信息', facts: inviter },
    ...order ? [{ title: 'order.订单信息', facts: orderFacts(order) }] : [],
  ]
}
