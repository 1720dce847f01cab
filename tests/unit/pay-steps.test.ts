import type { AcceptedPayment, PayStep } from '@/common/payment/next-step'
import { expect, it } from 'vitest'
import { requestedChannels } from '@/common/payment/channels'
import { nextStep } from '@/common/payment/next-step'
import { paymentFailure, paymentRequest } from '@/common/platform/payment/platform-pay'

const accepted = { code: 200, msg: '', paycode: 'A1' }
const json = JSON.stringify
const fast = (data: object, code = '0000') => json({ code, message: '卡已过期', data })
const hub = (payType: string, payData: string) => json({ payType, originalId: 'gh_1', data: { payData } })

const cases: [string, Partial<AcceptedPayment>, PayStep][] = [
  ['an account', { payType: 'SYS' }, { kind: 'settled' }],
  ['cash', { payType: 'CASH' }, { kind: 'cash' }],
  ['nothing left to pay', { payType: 'WX', answer: { ...accepted, state: '1' } }, { kind: 'settled' }],
  ['WeChat', { payType: 'WX' }, { kind: 'sheet', payType: 'WX' }],
  ['Alipay', { payType: 'ZFB' }, { kind: 'sheet', payType: 'ZFB' }],
  ['a bank transfer', { payType: 'OFFLINE' }, { kind: 'transfer', code: 'A1' }],
  ['a card page', { payType: 'STRIPE', answer: { ...accepted, data: 'https://pay/1' } }, { kind: 'page', url: 'https://pay/1', then: 'ask' }],
  ['a wallet page', { payType: 'YABAND', answer: { ...accepted, data: { url: 'https://pay/2' } } }, { kind: 'page', url: 'https://pay/2', then: 'ask' }],
  ['the cashier plugin', { payType: 'SAND' }, { kind: 'cashier' }],
  ['a credit line', { payType: 'SHOUXIN' }, { kind: 'outside' }],
  ['a channel that the app does not know', { payType: 'NEW_PAY' }, { kind: 'impossible' }],

  ['combined: Alipay', { payType: 'HJJH', answer: { ...accepted, data: json({ ra_Code: '100', r6_FrpCode: 'ALIPAY_H5', rc_Result: '<form action="https://pay/3?a=1">' }) } }, { kind: 'page', url: 'https://pay/3?a=1', then: 'orders' }],
  ['combined: WeChat', { payType: 'HJJH', answer: { ...accepted, data: { ra_Code: 100, r6_FrpCode: 'WEIXIN_H5_PLUS', rc_Result: json({ openlink: 'https://pay/4' }) } } }, { kind: 'page', url: 'https://pay/4', then: 'orders' }],
  ['combined: inside WeChat', { payType: 'HJJH', answer: { ...accepted, data: { appId: 'a', paySign: 'b', package: 'c' } } }, { kind: 'impossible' }],
  ['combined: refused', { payType: 'HJJH', answer: { ...accepted, data: { ra_Code: '101', rb_CodeMsg: '商户未开通' } } }, { kind: 'declined', message: '商户未开通' }],

  ['a bank card', { payType: 'FAST', answer: { ...accepted, subPayType: 'KJ_TRANS_APPLY', data: fast({}) } }, { kind: 'bankCode' }],
  ['a bank card that is refused', { payType: 'FAST', answer: { ...accepted, data: fast({}, '0001') } }, { kind: 'declined', message: '卡已过期' }],
  ['a quick payment by mini program', { payType: 'FAST', answer: { ...accepted, subPayType: 'WX_LITE_JUMP', data: fast({ jsApi: json({ path: 'pay', query: 'o=1' }) }) } }, { kind: 'miniProgram', appId: 'wxdemoquickpay', path: 'pay?o=1', then: 'back' }],
  ['a quick payment by code', { payType: 'FAST', answer: { ...accepted, subPayType: 'ALI_SCAN', data: fast({ qrData: 'https://pay/5' }) } }, { kind: 'page', url: 'https://pay/5', then: 'back' }],
  ['a quick payment that cannot be read', { payType: 'FAST', answer: { ...accepted, data: '<html>' } }, { kind: 'declined', message: '暂时无法打开支付，请稍后再试，或换一种方式支付' }],

  ['a hub\'s page', { payType: 'JINQIANBA', answer: { ...accepted, data: hub('CASHIER_ALIH5', 'https://pay/6') } }, { kind: 'page', url: 'https://pay/6', then: 'ask' }],
  ['a hub\'s mini program', { payType: 'JINQIANBA', answer: { ...accepted, data: hub('CASHIER_LITE', 'a=1&b=二') }, payMoney: 12.5 }, { kind: 'miniProgram', appId: 'gh_1', path: 'pages/hub/lite?q=a%3D1%26b%3D%E4%BA%8C&amount=12.5', then: 'ask' }],
]

it.each(cases)('%s', (_, options, step) => {
  expect(nextStep({ payType: '', payMoney: 5, answer: accepted, ...options })).toEqual(step)
})

it('asks for the channels that a page can use', () => {
  expect(requestedChannels({})).toBe('WX,ZFB,SAND,YABAND,STRIPE,JINQIANBA,FAST,SHOUXIN,CYBERSOURCE,OFFLINE,CASH,UIPAY,HJJH,SYS')
  expect(requestedChannels({ isSystem: false })).not.toContain('SYS')
  expect(requestedChannels({ atOnce: true })).toBe('WX,ZFB,SAND,YABAND,STRIPE,JINQIANBA,FAST,SHOUXIN,CYBERSOURCE,UIPAY,HJJH,SYS')
  expect(requestedChannels({ isTrace: true })).toBe('WX')
  expect(requestedChannels({ isTrace: true, isMobilePay: true })).toBe('WX,ZFB,SAND,YABAND,STRIPE,JINQIANBA,FAST,SHOUXIN,CYBERSOURCE')
})

it('hands an order to WeChat in the words of its app, and to Alipay as it is', () => {
  const order = { appId: 'a', nonceStr: 'b', package: 'c', partnerId: 'd', prepayId: 'e', timeStamp: '1700000000', sign: 'f' }
  expect(paymentRequest('WX', json(order))).toEqual({
    provider: 'wxpay',
    orderInfo: { appid: 'a', noncestr: 'b', package: 'c', partnerid: 'd', prepayid: 'e', timestamp: 1700000000, sign: 'f' },
  })
  expect(paymentRequest('ZFB', 'a=1&b=2')).toEqual({ provider: 'alipay', orderInfo: 'a=1&b=2' })
  expect(paymentRequest('WX', '<html>')).toBeUndefined()
})

it.each([
  ['requestPayment:fail [payment微信:-2]User canceled', 'cancelled'],
  ['requestPayment:fail [payment支付宝:62001]用户中途取消操作', 'cancelled'],
  ['requestPayment:fail [payment支付宝:6004]处理结果未知', 'unclear'],
  ['requestPayment:fail [payment支付宝:8000]正在处理中', 'unclear'],
  ['requestPayment:fail [payment支付宝:62008]网络连接出错', 'unclear'],
  ['requestPayment:fail [payment微信:-1]General errors', 'refused'],
  [undefined, 'refused'],
])('reads how a payment app failed: %s', (message, result) => {
  expect(paymentFailure(message)).toBe(result)
})
