import type { Order, OrderDeputy } from '@/common/api/orders'
import type { Plain } from '@/common/utils/code'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { cancelOrder } from '@/common/api/orders'
import { amountRows, canChangeAddress, headlineOf, infoRows, lineActions, orderActions, orderTabs, pickupTime, refundLabel, statusLabel } from '@/common/orders'
import { changeOrder, useReceipt } from '@/common/orders/changes'
import { isCode, withCodes } from '@/common/utils/code'
import { tabAsked } from '@/common/utils/query'
import { answer, phone } from './uni'

beforeEach(() => {
  phone.storage.set('token', 'x')
})
afterEach(() => void vi.useRealTimers())

const order = (fields: Partial<Plain<Order>>) =>
  withCodes<Order>({ id: '7', orderId: 'N7', receivingStatus: 0, orderRefundStatus: 0, orderMoney: 10, orderMoneyPay: 10, ...fields })

const dictionary = ['待付款', '待发货', '待收货'].map((dictLabel, index) => ({ dictLabel, dictValue: String(index), cssClass: index ? '1' : '0', dictCode: index }))

describe('an order', () => {
  const shop = { isRefund: true }

  it.each([
    // status, channel, picked up | headline | in a list | on its own page
    [{ receivingStatus: 0, orderPayType: 'WX' }, '等待买家付款', 'cancel pay', 'cancel pay'],
    [{ receivingStatus: 0, orderPayType: 'OFFLINE' }, '已付款待审核', 'cancel', 'cancel'],
    [{ receivingStatus: 0, orderPayType: 'CASH' }, '等待商家确认', 'cancel', 'cancel'],
    [{ receivingStatus: 1 }, '买家已付款', 'refund', 'refund'],
    [{ receivingStatus: 1, orderRefundStatus: 1 }, '买家已付款', '', ''],
    [{ receivingStatus: 2 }, '卖家已发货', 'receiving', 'receiving'],
    [{ receivingStatus: 3 }, '交易成功', '', ''],
    [{ receivingStatus: 4 }, '交易成功', '', ''],
    [{ receivingStatus: 5 }, '交易关闭', '', ''],
    [{ receivingStatus: 6 }, '申请退款中', 'cancelRefund', 'cancelRefund'],
    [{ receivingStatus: 10, receivingType: 2 }, 'buyerNotPickUp', 'use', 'refund'],
    [{ receivingStatus: 10, receivingType: 4 }, '待使用', 'use', 'refund'],
    [{ receivingStatus: 30 }, '买家已付款', '', ''],
    [{ receivingStatus: 99 }, '', '', ''],
  ])('%o is headed "%s" and offers "%s" in a list, "%s" on its page', (fields, headline, listed, detailed) => {
    expect(headlineOf(order(fields))).toBe(headline)
    expect(orderActions(order(fields), shop).join(' ')).toBe(listed)
    expect(orderActions(order(fields), { ...shop, isDetail: true }).join(' ')).toBe(detailed)
  })

  it('offers no refund where the shop gives none', () => {
    for (const receivingStatus of [1, 10])
      expect(orderActions(order({ receivingStatus }), { isRefund: false, isDetail: true })).toEqual([])
    expect(lineActions(withCodes({ refundStatus: 0 }), order({ receivingStatus: 2 }).receivingStatus, { isRefund: false, isDetail: true })).toEqual([])
  })

  it.each([
    [{ receivingStatus: 0 }, { remark: '', label: '待付款', isMarked: true }],
    [{ receivingStatus: 0, orderPayType: 'OFFLINE' }, { remark: 'order.审核中', label: '待付款', isMarked: true }],
    [{ receivingStatus: 0, orderPayType: 'CASH' }, { remark: 'order.待确认', label: '', isMarked: true }],
    [{ receivingStatus: 2, orderPayType: 'OFFLINE' }, { remark: '', label: '待收货', isMarked: false }],
    [{ receivingStatus: 10 }, { remark: '', label: '', isMarked: false }],
  ])('%o is called %o', (fields, expected) => expect(statusLabel(order(fields), dictionary)).toEqual(expected))

  it('is sent elsewhere once, before it is shipped', () => {
    expect(canChangeAddress(order({ receivingStatus: 1 }))).toBe(true)
    for (const fields of [{ receivingStatus: 1, updateAddressTime: '2026-05-20' }, { receivingStatus: 1, receivingType: 2 }, { receivingStatus: 2 }])
      expect(canChangeAddress(order(fields))).toBe(false)
  })

  it('shows how its price came about', () => {
    const rows = amountRows(order({ orderMoney: '100.10', orderMoneyCoupon: 0, orderFreight: '', orderDeliveryfee: 6, orderMoneyDeduction: '0.30', orderMoneyPay: '105.80', receivingStatus: 5 }))
    expect(rows.map(({ label, sign, amount }) => `${label} ${sign}${amount}`)).toEqual(['order.商品总价 100.10', 'order.运费 +6', 'order.抵扣 -0.30', 'order.amountPayable 105.80'])
  })

  it('has a proof to show when it was paid by bank transfer', () => {
    const hasVoucher = (orderPayType: string) => infoRows(order({ orderPayType })).some(row => row.hasVoucher)
    expect([hasVoucher('OFFLINE'), hasVoucher('WX')]).toEqual([true, false])
  })
})

describe('a goods line', () => {
  it.each([
    // order, refund of the line, reviewed | on the order's page | in a list | label
    [2, 0, 0, 'refund', '', ''],
    [2, 1, 0, '', '', '待发货'],
    [2, 3, 0, 'refund', '', ''],
    [3, 0, 0, 'review', 'review', ''],
    [3, 0, 1, '', '', ''],
    [4, 2, 1, '', '', '待收货'],
    [4, 9, 1, '', '', ''],
  ])('of an order at %i with refund %i and review %i', (orderStatus, refundStatus, status, detailed, listed, label) => {
    const line = withCodes<OrderDeputy>({ refundStatus, status } as Plain<OrderDeputy>)
    const { receivingStatus } = order({ receivingStatus: orderStatus })
    expect(lineActions(line, receivingStatus, { isRefund: true, isDetail: true }).join()).toBe(detailed)
    expect(lineActions(line, receivingStatus, { isRefund: true }).join()).toBe(listed)
    expect(refundLabel(line, dictionary)).toBe(label)
  })
})

it.each([
  ['2026-05-31 10:00', { day: 'nearby.今天', weekday: 'nearby.周日', hour: '10:00' }],
  ['2026-06-01 09:30:00', { day: 'nearby.明日', weekday: 'nearby.周一', hour: '09:30' }],
  ['2026-06-02 09:00', { day: '2026-06-02', weekday: 'nearby.周二', hour: '09:00' }],
  ['', undefined],
])('on the last day of May, %s is collected %o', (time, expected) => expect(pickupTime(time, new Date(2026, 4, 31, 23, 59))).toEqual(expected))

it.each([['3', 3], [undefined, 0], ['', 0], ['8', 0], ['-1', 0], ['1.5', 0], ['x', 0]])('a link with type %s opens tab %i', (type, tab) => expect(tabAsked(type, orderTabs)).toBe(tab))

describe('a change', () => {
  const isClosed = ({ receivingStatus }: Order) => isCode(receivingStatus, 5)
  const cancel = () => changeOrder('7', () => cancelOrder('N7'), isClosed)
  const lose = () => Promise.reject(new Error('request:fail'))

  it.each([
    ['that was accepted is told as one', { code: 200 }, undefined, true, 0],
    ['that was refused is not', { code: 500, msg: '订单已付款' }, undefined, false, 0],
    ['whose answer was lost is looked up: it has happened', lose, { code: 200, data: order({ receivingStatus: 5 }) }, true, 0],
    ['whose answer was lost is looked up: it has not', lose, { code: 200, data: order({}) }, false, 1],
    ['that nobody can look up is unknown', lose, lose, false, 1],
  ])('%s', async (_, sent, found, hasChanged, toasts) => {
    vi.useFakeTimers()
    answer('order/api/main/cancel', sent)
    if (found)
      answer('order/api/main/7', found)
    const outcome = cancel()
    await vi.advanceTimersByTimeAsync(3000)
    expect(await outcome).toBe(hasChanged)
    expect(phone.toasts.filter(text => text !== '订单已付款')).toHaveLength(toasts)
  })
})

it('asks once whether the goods have come, however fast the finger', async () => {
  answer('order/api/main/receive', { code: 200 })
  uni.showModal = vi.fn(({ success }) => setTimeout(success, 10, { confirm: true })) as any
  const receive = useReceipt()
  await Promise.all([receive(order({ receivingStatus: 2 })), receive(order({ receivingStatus: 2 }))])
  expect(uni.showModal).toHaveBeenCalledTimes(1)
  expect(phone.requests).toHaveLength(1)
  expect(uni.redirectTo).toHaveBeenCalledWith(expect.objectContaining({ url: '/pages/order/success?type=3&id=7' }))
})
