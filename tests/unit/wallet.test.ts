/*
 * Checks the wallet's calculations and rules: fees and arrivals, withdrawals, card signing, chain
 * data and the texts and dates around them. Most cases are tables over plain functions; only the
 * card signing keeps state between calls and talks to the phone's server. A recurring rule is that
 * an unknown figure must not look like a known 0.
 */
import type { AccountConvertRule } from '@/common/api/wallet'
import type { Withdrawal } from '@/pages/user/wallet/extract/withdrawal-rules'
import { describe, expect, it } from 'vitest'
import { reactive } from 'vue'
import { $t } from '@/common/messages'
import { firstProblem } from '@/common/utils/checks'
import { withCodes } from '@/common/utils/code'
import { readAmount, wholeBalance } from '@/common/utils/money'
import { nodesOf, readReceipt } from '@/common/wallet/chain'
import { estimate, tokenDecimals, transferFigures } from '@/common/wallet/fees'
import { extractionTerms } from '@/pages/fire/use-extraction'
import { useCardSigning } from '@/pages/user/bankCard/use-card-signing'
import { headFigures } from '@/pages/user/wallet/account-head'
import { withdrawalChecks, withdrawalFeeText, withdrawalFields } from '@/pages/user/wallet/extract/withdrawal-rules'
import { thisMonth } from '@/pages/user/wallet/use-filtered-records'
import { answer, phone } from './uni'

const fivePercent = { operationa: 1, scaleType: 1, scale: 5 }
/**
 * The deduction takes over half of the fee, but at most 2.
 */
const deducting = { ...fivePercent, deductOpen: 1, deductRatio: 50, params: { deductMoney: 2 } }

it.each([
  ['100', fivePercent, false, '95.00'],
  ['100', deducting, false, '95.00'],
  ['100', deducting, true, '97.00'],
  ['10', deducting, true, '9.75'],
  ['100', { ...deducting, deductOpen: 0 }, true, '95.00'],
  ['100', { ...fivePercent, operationa: 2 }, false, '100.00'],
  ['1.1', fivePercent, false, '1.05'],
  ['2', { scaleType: 2, scale: 3 }, false, '0'],
  ['100', { scaleType: 1, scale: 100 }, false, '0'],
  ['100', { operationa: null, scale: null, scaleType: null }, false, '100.00'],
  ['100', undefined, false, '--'],
  ['', fivePercent, false, '0'],
  ['-5', fivePercent, false, '0'],
  ['abc', fivePercent, false, '0'],
])('of "%s" under %j (deduction %s) arrives %s', (typed, rule, useDeduct, arrival) => {
  expect(transferFigures(typed, rule && withCodes<Partial<AccountConvertRule>>(rule), useDeduct).arrival).toBe(arrival)
})

// A price of 0 is known and gives 0.00; only a missing price or amount gives the dashes.
it.each([
  ['1.5', 3, '4.50'],
  ['1.5', undefined, '--'],
  [undefined, 3, '--'],
  ['1.5', 0, '0.00'],
])('%s tokens at a price of %s are worth %s', (amount, price, worth) => expect(estimate(amount, price, 2)).toBe(worth))

// Surplus decimals are cut, not rounded: 42.52 would be more than the 42.5199 there is.
it.each([
  ['1280.50', 2, '1280.5'],
  [42.5199, 2, '42.51'],
  [42.5199, tokenDecimals, '42.5199'],
  [null, 2, undefined],
])('all of %s, with %s decimals, is sent as %s', (balance, decimals, sent) => {
  expect(readAmount(wholeBalance(balance, decimals), decimals)).toBe(sent)
})

describe('a withdrawal', () => {
  const mode = (kind: string) => ({ remark: kind, configKey: `cash.mode.${kind}`, configName: kind })
  // Has both an account and a card, so that each row below can take away or spoil just what it is
  // about.
  const filled: Withdrawal = { amount: '100', mode: mode('yhk'), account: 'xiaoman', card: { id: 7, bankname: '青禾银行', bankcode: '1234' } }

  // The first problem in order is told: amount, limits, mode, then account or card. That is why a
  // missing mode goes unmentioned beside a bad amount. The limits themselves are allowed, as 5000
  // shows, and three decimals count as no amount.
  it.each<[Partial<Withdrawal>, string]>([
    [{ amount: '', mode: undefined }, '请输入提现金额'],
    [{ amount: '0' }, '请输入提现金额'],
    [{ amount: '10.001' }, '请输入提现金额'],
    [{ amount: '9.99', mode: undefined }, '最低提现金额为10'],
    [{ amount: '5000' }, ''],
    [{ amount: '5000.01' }, '最高提现金额为5000'],
    [{ mode: undefined }, '请选择提现方式'],
    [{ mode: mode('wx'), account: ' ' }, '请输入提现账号'],
    [{ mode: mode('zfb'), card: undefined }, ''],
    [{ card: undefined }, '请选择银行卡'],
  ])('with %j is told "%s"', (change, problem) => {
    expect($t(firstProblem(withdrawalChecks({ ...filled, ...change }, { minval: 10, maxval: 5000 })) ?? '')).toBe(problem)
  })

  it('is refused while the settings are unknown, but by no limit of 0', () => {
    // Without settings the highest amount is taken as 0, which refuses the 100; a 0 that the
    // settings do state means no limit.
    expect(firstProblem(withdrawalChecks(filled))).toBe('最高提现金额为0')
    expect(firstProblem(withdrawalChecks(filled, { minval: '0', maxval: '0.00' }))).toBeUndefined()
  })

  it('names the card or the account, never both', () => {
    expect(withdrawalFields(filled)).toEqual({ cashmoney: '100', payType: 'yhk', bankid: 7 })
    // `bankcode` carries the typed account here, not the code of the card that is also filled in.
    expect(withdrawalFields({ ...filled, mode: mode('wx') })).toEqual({ cashmoney: '100', payType: 'wx', bankcode: 'xiaoman' })
  })

  it('writes its fee exactly', () => {
    // As floating point numbers, 0.07 * 100 is 7.000000000000001, which must not reach the text.
    expect([{ scale: 0.07, scaleModel: 1 }, { scale: 2, scaleModel: 2 }].map(settings => withdrawalFeeText(withCodes(settings), '¥'))).toEqual(['7%', '¥2'])
  })
})

it('a card is signed anew when its details change, and confirmed with the latest code\'s number', async () => {
  phone.storage.set('token', 'x')
  const holder = reactive({ realname: '林小满', bankcode: '6222', phone: '138', idcard: '440' })
  // Reads the holder at each call, so the signing sees details that change later.
  const signing = useCardSigning(() => ({ ...holder }))
  const lastSent = () => phone.requests.at(-1)!.data
  // The first code brings R1 and A1. The second is asked for with these and brings A2, while R1
  // stays. The confirmation must therefore send A2 with R1.
  answer('customer/api/bank/sendJinqianba', { code: 200, data: '{"requestNo":"R1","authSn":"A1"}' })
  answer('customer/api/bank/bindSms', { code: 200, data: { authSn: 'A2', linkId: 'L' } })

  expect(signing.hasCode()).toBe(false)
  await signing.sendCode()
  await signing.sendCode()
  expect(lastSent()).toBe('sendType=2&authSn=A1&requestNo=R1')
  expect(await signing.confirm('123456')).toBe('L')
  expect(lastSent()).toBe('sendType=1&authSn=A2&requestNo=R1&bindSms=123456')

  holder.bankcode = '6333'
  // The code belonged to the former card number, so the signing starts over and sends the details
  // again.
  expect(signing.hasCode()).toBe(false)
  await signing.sendCode()
  expect(lastSent()).toContain('bankcode=6333')
  expect(signing.hasCode()).toBe(true)
})

describe('what the chain returned', () => {
  it('gives its nodes item after item, and a receipt', () => {
    const items = [['a', 'b'], ['c']].map(ips => ({ values: { ChainNodes: ips.map(ip => ({ ip })) } }))
    expect(nodesOf(JSON.stringify({ data: { items: [null, { values: null }, ...items] } }))).toEqual(['a', 'b', 'c'])
    // Block 0 is a real block and stays '0', while a missing party becomes an empty text.
    expect(readReceipt('{"blockNumber":0,"logs":[{"from":{"value":"x"},"to":null}]}')).toEqual({ blockNumber: '0', parties: { from: 'x', to: '' } })
  })

  // Text that is no JSON, or JSON of another shape at any depth, gives the same empty results
  // instead of an exception.
  it.each([null, '', '{', 'null', '7', '"text"', '[]', '{"data":{"items":{}},"logs":"x","blockNumber":{}}', '{"data":{"items":[{"values":{"ChainNodes":[null,{"ip":{}}]}}]},"logs":[null]}'])('may be %j', (text) => {
    expect([nodesOf(text), readReceipt(text)]).toEqual([[], { blockNumber: '', parties: undefined }])
  })
})

// The extraction costs 64.00 flames: exactly 64 are enough, while 63.99 or an unknown balance gets
// the lower share.
it.each([[64, '充足，可提取75%'], [63.99, '不足，仅可提取65%'], [undefined, '不足，仅可提取65%']])('with %s flames an extraction says "%s"', (flames, share) => {
  expect(extractionTerms(320, 0.8, flames)).toBe(`本次需消耗"小火苗" 64.00，余额${share}的ZEB（不可转回）`)
})

// The flag does not follow from the part: `money` is marked for huomiao, but not for jiujiao.
it.each([
  ['jifen', [['frozenMoney', true]]],
  ['huomiao', [['money', true]]],
  ['jiujiao', [['money', false], ['frozenMoney', true]]],
])('the head of %s shows %j', (strategy, figures) => {
  expect(headFigures({ strategy }).map(({ part, frozen }) => [part, frozen])).toEqual(figures)
})

it('the records of December reach into the next year', () => {
  // Months count from 0, so 11 is December. The end is the first day of the next month, not the
  // last of this one.
  expect(thisMonth(new Date(2024, 11, 10))).toEqual({ beginTime: '2024-12-01', endTime: '2025-01-01' })
})
