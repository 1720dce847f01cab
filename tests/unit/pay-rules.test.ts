import type { CardForm } from '@/pages/systemPay/fastBankCard/card-form'
import { expect, it } from 'vitest'
import { accountMoney, brokenLimit, isOtherStoreType, offeredModes } from '@/components/payment/pay-list/modes'
import { resultOf } from '@/components/payment/result/results'
import { applicationOf, missing } from '@/pages/systemPay/fastBankCard/card-form'

const mode = (id: number, type: string, strategy?: string) => ({ id, type, strategy, name: '', icon: '' })
const modes = [mode(1, 'SYS', 'yue'), mode(2, 'SYS', 'jifen'), mode(3, 'WX'), mode(4, 'ZFB')]

it.each([
  [{}, [1, 2, 3, 4]],
  [{ showSysIds: '2,9' }, [2, 3, 4]],
  [{ filterSys: true }, [3, 4]],
  [{ hiddenStrategys: ['jifen'] }, [1, 3, 4]],
])('offers modes by %j', (filter, ids) => {
  expect(offeredModes(modes, filter).map(({ id }) => id)).toEqual(ids)
})

it.each([
  [5, { minPayMoney: 10 }, '最低支付金额为10'],
  ['10.00', { minPayMoney: 10, maxPayMoney: 10 }, undefined],
  [10.01, { maxPayMoney: 10 }, '最高支付金额为10'],
  [5, { minPayMoney: 0, maxPayMoney: 0 }, undefined],
  [5, { minPayMoney: '0', maxPayMoney: '0.00' }, undefined],
])('an amount of %s and the limits %j: %s', (amount, limits, text) => {
  expect(brokenLimit(amount, limits)).toBe(text)
})

it('shows what is on the account that pays, and nothing for one that is not there', () => {
  const accounts = [{ strategy: 'yue', money: 12.5 }] as Parameters<typeof accountMoney>[1]
  expect(modes.map(mode => accountMoney(mode, accounts))).toEqual([12.5, undefined, undefined, undefined])
})

it.each([[2, '2', false], [2, 1, true], ['', 1, false], [undefined, 1, false]])('store type %j after %j is another list: %s', (type, before, isOther) => {
  expect(isOtherStoreType(type, before)).toBe(isOther)
})

it('asks for what is missing of a bank card, and for a credit card\'s own fields only with one', () => {
  const form: CardForm = { realname: '王', idcard: '1', bank: '', bankcode: '6', phone: '1', cardType: 'D', validDate: '', cvv2: '' }
  expect(missing(form, 'binding')).toBeUndefined()
  expect(missing(form, 'code')).toBe('payment.chooseBank')
  expect(missing({ ...form, cardType: 'C' }, 'binding')).toBe('payment.validDateMissing')
  expect(applicationOf({ ...form, validDate: '0326' }, '4')).toEqual({ identitytype: '00', identityno: '1', bankcardno: '6', username: '王', mobile: '1', cdflag: 'D', payId: '4' })
})

it.each([
  [{}, 'order.订单取消成功', '/pages/systemPay/order/details/index'],
  [{ type: '1', id: '7' }, 'order.订单删除成功', undefined],
  [{ type: '2', id: '7', pageType: '1' }, 'order.申请成功', '/pages/order/reservation/details'],
  [{ type: '4', id: '7' }, 'order.支付成功', '/pages/order/index'],
  [{ type: '4', id: '7', pageType: '1' }, 'order.支付成功', '/pages/order/reservation/index'],
  [{ type: '4', pageType: '3' }, 'order.支付成功', undefined],
])('an order\'s result %j leads on', (query, title, path) => {
  expect(resultOf(query)).toMatchObject({ title })
  expect(resultOf(query).path).toBe(path)
})
