import { afterEach, describe, expect, it, vi } from 'vitest'
import { refundStep, refundTips } from '@/common/orders/refunds'
import { readGatewayForm } from '@/common/payment/card-gateway'
import { nextStep } from '@/common/payment/next-step'
import { settings } from '@/common/settings'
import { withCodes } from '@/common/utils/code'
import { movementsOf } from '../../demo/account/wallet'
import { ordersOf, states } from '../../demo/orders'
import { applyForRefund, decidingMs, paidFor, refundsOn, sendBack, withdraw } from '../../demo/orders/line-refunds'
import { worldById } from '../../demo/world'
import './uni'

describe('where a refund stands', () => {
  it.each([
    [1, 0, 0, '退款关闭', '已撤销可以重新申请', undefined],
    [1, 1, 0, '耐心等待商家处理', '已申请等待处理中', undefined],
    [1, 2, 0, '退款成功', '商家已同意退款', 'money'],
    [1, 2, 2, '退款成功', '商家已同意退款', 'money'],
    [1, 3, 0, '商家拒绝', '商家已拒绝可重新申请', undefined],
    [1, 4, 0, undefined, undefined, undefined],
    [1, 5, 1, undefined, undefined, undefined],
    [2, 0, 0, '退款关闭', '已撤销可以重新申请', undefined],
    [2, 2, 0, '商家已同意退款退货', '商家已同意请寄件', 'address'],
    [2, 2, 2, '商家已同意退款退货', '商家已同意请寄件', undefined],
    [2, 3, 0, '商家拒绝', '商家已拒绝可重新申请', 'parcel'],
    [2, 3, 2, '商家拒绝', '商家已拒绝可重新申请', undefined],
    [2, 4, 0, '待商家确认收货', '已退回商品待商家确认收货', undefined],
    [2, 5, 0, '商家已确认收货', '商家已确认收货', undefined],
    [2, 5, 1, '退款退货成功', '商家已确认收货', 'money'],
    [2, 5, 2, '商家拒绝', '商家已确认收货', undefined],
  ])('type %i at step %i with money %i', (applyType, refundSts, returnMoneySts, headline, message, block) =>
    expect(refundStep(withCodes({ applyType, refundSts, returnMoneySts }))).toEqual({ headline, message, block }))

  it('has tips until the money is back, and one more for a return', () => {
    expect([[1, 0], [2, 2], [2, 1]].map(([applyType, returnMoneySts]) => refundTips(withCodes({ applyType, returnMoneySts })).length)).toEqual([3, 4, 0])
  })
})

describe('the card gateway', () => {
  const { payStandIn } = settings
  afterEach(() => void (settings.payStandIn = payStandIn))

  it.each([
    ['https://pay.example.com/form', '', true],
    ['http://pay.example.com/form', '', false],
    ['http://pay.example.com', '', false],
    ['javascript:alert(1)//https://a', '', false],
    ['//pay.example.com/form', '', false],
    ['http://localhost:3000/demo/cashier?order=1', '', false],
    ['http://localhost:3000/demo/cashier?order=1', '/demo/cashier', true],
    ['http://localhost:3000/other?/demo/cashier', '/demo/cashier', false],
  ])('a form for %s, with the stand-in "%s"', (action, standIn, isPosted) => {
    settings.payStandIn = standIn
    expect(!!readGatewayForm({ action })).toBe(isPosted)
  })

  it('is read from JSON text too, and opens nothing without a form', () => {
    const stepFor = (data: unknown) => nextStep({ payType: 'CYBERSOURCE', payMoney: 5, answer: { code: 200, msg: '', data } })
    expect(stepFor('{"action":"https://a.example","form":null,"country":null}')).toEqual({ kind: 'billing', gateway: { action: 'https://a.example', form: {}, country: [] } })
    expect(stepFor(null)).toMatchObject({ kind: 'declined' })
  })
})

describe('the demo\'s merchant', () => {
  afterEach(() => void vi.useRealTimers())

  function ask(name: string, applyType: string) {
    vi.useFakeTimers()
    const world = worldById(`after-sale-${name}`)
    const order = ordersOf(world).find(({ receivingStatus, orderPayType }) => receivingStatus === states.toReceive && orderPayType === 'SYS')!
    const apply = () => applyForRefund(world, order, order.deputys[0], { applyType, buyerMsg: '不想要了' })
    apply()
    return { world, order, apply, refund: refundsOn(order)[0], paidBack: () => movementsOf(world).map(({ cost }) => cost) }
  }

  it('pays for a return once, when the goods are back', () => {
    const { world, order, apply, refund, paidBack } = ask('return', '2')
    expect(apply).toThrow('已申请退款')
    vi.advanceTimersByTime(10 * decidingMs)
    expect(paidBack()).toEqual([])
    sendBack(world, order, refund, { expressId: '2', expressNumber: 'FH1' })
    vi.advanceTimersByTime(10 * decidingMs)
    expect(paidBack()).toEqual([order.orderMoneyPay])
    expect(() => withdraw(refund)).toThrow('已结束')
  })

  it('pays nothing for a request that was withdrawn, and takes a new one', () => {
    const { order, apply, refund, paidBack } = ask('withdrawn', '1')
    withdraw(refund)
    vi.advanceTimersByTime(decidingMs)
    expect(paidBack()).toEqual([])
    apply()
    vi.advanceTimersByTime(decidingMs)
    expect(paidBack()).toEqual([order.orderMoneyPay])
  })

  it('never gives the lines of an order more than was paid', () => {
    for (const order of ordersOf(worldById('after-sale-shares')))
      expect(order.deputys.reduce((sum, line) => sum + paidFor(order, line), 0)).toBeCloseTo(order.orderMoneyPay - (order.orderFreight ?? order.orderDeliveryfee ?? 0), 9)
  })
})
