/*
 * Handles what a shopper does with goods already bought: look at a paid line, review it, ask for a
 * refund, withdraw it or send the goods back. Each request first finds its line or refund among
 * the orders of its own world, together with the order it belongs to, and is refused if there is
 * none. Refund changes are then left to the line-refund functions, while reviews are checked and
 * stored here. Reviewing the last open line of an order also completes that order.
 */
import type { PaidLine } from '../../src/common/api/orders'
import type { Plain } from '../../src/common/utils/code'
import type { Service } from '../decoration/services'
import type { Dictionaries } from '../dictionaries'
import type { Routes } from '../routes'
import type { World } from '../world'
import { shopperOf } from '../account/shopper'
import { shopper } from '../catalogue/people'
import { ownReviewsOf } from '../catalogue/reviews'
import { dateTime } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { moveOn, ordersOf, states } from '../orders'
import { applyForRefund, carriers, paidFor, refundsOn, sendBack, withdraw } from '../orders/line-refunds'
import { guest, paged, Refusal } from '../routes'

export const dictionaries: Dictionaries = {
  return_money_sts: [
    { value: 0, zh_CN: '未退款', zh_HK: '未退款', en_US: 'Not refunded' },
    { value: 1, zh_CN: '退款成功', zh_HK: '退款成功', en_US: 'Refunded' },
    { value: 2, zh_CN: '退款失败', zh_HK: '退款失敗', en_US: 'Refused' },
  ],
}

/**
 * The key says which of a line's two ids the request carries: the detail route asks by id, reviews
 * and refunds by deputyId. The value is turned into a string because the comparison is strict.
 */
function lineAsked(world: World, key: 'id' | 'deputyId', value: unknown) {
  const found = ordersOf(world).flatMap(order => order.deputys.map(line => ({ order, line }))).find(({ line }) => line[key] === String(value))
  if (!found)
    throw new Refusal('订单商品不存在')
  return found
}

/**
 * Each refund stays paired with its order, which sendBack needs besides the refund.
 */
const refundsOf = (world: World) => ordersOf(world).flatMap(order => refundsOn(order).map(refund => ({ order, refund })))

function refundAsked(world: World, id: unknown) {
  const found = refundsOf(world).find(({ refund }) => refund.refundId === String(id))
  if (!found)
    throw new Refusal('退款单不存在')
  return found
}

function review(world: World, data: Record<string, string>) {
  const { order, line } = lineAsked(world, 'deputyId', data.orderDeputyId)
  // A score that was not sent becomes NaN, which is not in the list of 1 to 5 and is refused
  // below.
  const scores = [data.descScore, data.deliveryScore, data.serviceScore].map(Number)
  // A line that has its review is told so whatever the order's state; an unreviewed line needs an
  // order in the toReview state.
  if (line.status || order.receivingStatus !== states.toReview)
    throw new Refusal(line.status ? '该商品已评价' : '确认收货后才能评价')
  if (!scores.every(score => [1, 2, 3, 4, 5].includes(score)))
    throw new Refusal('请为商品打分')
  const { nickname, photo } = shopperOf(world)
  const isAnonymous = Number(data.hasAnonym) === 1
  // The new review goes to the front. The average is rounded to one decimal: scores 5, 4 and 4
  // give 4.333, times 10 rounds to 43, so 4.3. An anonymous review, or a shopper without a photo,
  // gets the picture of shopper 0.
  ownReviewsOf(world).unshift({
    id: line.deputyId,
    productId: line.prodId,
    customerHeaderImg: (!isAnonymous && photo) || shopper(0).photo,
    customerNickName: isAnonymous ? '匿名用户' : nickname,
    averageScore: Math.round(scores.reduce((sum, score) => sum + score) / scores.length * 10) / 10,
    createTime: dateTime(Date.now()),
    skuSpec: line.commoditySpecName,
    content: data.content || '此用户没有填写评价。',
    photos: data.photos ? data.photos.split(',') : undefined,
    hasStoreReply: 0,
  })
  // The line must be marked before the check below, or the last review would still see an open
  // line and the order would never complete.
  line.status = 1
  if (order.deputys.every(({ status }) => status))
    moveOn(order, states.completed)
}

/** What follows a delivery: the refund of a goods line, and its review. */
export const routes: Routes = {
  'GET order/api/main/deputy/:id': ({ world, params }) => {
    const { order, line } = lineAsked(world, 'id', params.id)
    // deputyMoneyPay comes after the spread so that the computed payment replaces any value on the
    // line.
    return { data: { ...line, deputyMoneyPay: paidFor(order, line), storeName: order.storeName } satisfies Plain<PaidLine> }
  },
  'POST order/api/main/deputy/orderEvaluate': ({ world, data }) => {
    review(world, data)
    return { msg: '评价成功' }
  },

  'GET order/api/order/refund/list': ({ world, data }) =>
    paged(refundsOf(world).map(({ refund }) => refund).sort((a, b) => Number(b.refundId) - Number(a.refundId)), data),
  'GET order/api/order/refund/:id': ({ world, params }) => ({ data: refundAsked(world, params.id).refund }),
  'POST order/api/order/refund/applyForRefund': ({ world, data }) => {
    const { order, line } = lineAsked(world, 'deputyId', data.deputyId)
    applyForRefund(world, order, line, data)
    return {}
  },
  'POST order/api/order/refund/cancel': ({ world, data }) => {
    withdraw(refundAsked(world, data.refundId).refund)
    return {}
  },
  'POST order/api/order/refund/submitExpress': ({ world, data }) => {
    const { order, refund } = refundAsked(world, data.refundId)
    sendBack(world, order, refund, data)
    return {}
  },
  'GET system/api/basics/list': guest(() => ({ data: carriers })),
}

export const services: Service[] = [
  { group: 'shopping', text: '退款/售后', icon: 'refund-cny-line', link: toPage('/pages/order/refund/index') },
]
