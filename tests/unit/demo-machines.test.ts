/*
 * Checks the demo's drink machines, wallet and liquor cards through their routes, as the app would
 * call them. ask() finds the handler for a method and path and calls it directly with a world, so
 * a refusal arrives as a thrown error. State is kept in the world from one call to the next, which
 * lets a test follow a payment or a card through several steps.
 */
import type { World } from '../../demo/world'
import { randomUUID } from 'node:crypto'
import { expect, it } from 'vitest'
import { accountOf } from '../../demo/account/wallet'
import { productById } from '../../demo/catalogue/products'
import { findRoute } from '../../demo/registry'
import { worldById } from '../../demo/world'

/**
 * A random id gives each test an untouched world. Ending it in _1 makes a shopper who does not own
 * the records asked for below.
 */
const newWorld = (suffix = '') => worldById(randomUUID() + suffix)

function ask(world: World, operation: string, data: object = {}): any {
  const [method, path] = operation.split(' ')
  const { handler, params } = findRoute(method, path)!
  return handler({ world, data, params, headers: {}, files: {} })
}

it.each([
  ['GET drink/cus/device/getInfo/BM8601', {}],
  ['POST drink/cus/device/update', { id: '1', deviceName: '我的' }],
  ['GET drink/cus/device/authorize/info/BM8601', {}],
  ['GET drink/cus/device/authorize/update', { deviceId: 'BM8601', userPhone: '13900139000', scale: '100' }],
  ['GET drink/cus/dividendLog/list', { deviceId: 'BM8601' }],
  ['GET customer/api/vending/dividend/list', { deviceId: 'VM2301' }],
  ['GET drink/beerOrder/detail', { id: '6108' }],
  ['POST drink/beerOrder/pay', { orderId: '7001', payId: '25', verifyCode: 'k7m2qx' }],
  ['GET customer/api/thirdOrder/detail', { id: '9000' }],
  ['POST drink/api/beer/give/share', { paycode: 'GF8803' }],
  ['GET order/api/liquor/card/deposit', { id: '504' }],
])('%s is for the owner alone', (operation, data) => {
  // The owner's call has to succeed first; otherwise a wrong id or path could pass for a proper
  // refusal.
  ask(newWorld(), operation, data)
  expect(() => ask(newWorld('_1'), operation, data)).toThrow(/不存在|不是该设备的机主/)
})

it('a refused draw deducts nothing, and a pickup code pays one draw that it covers', () => {
  const world = newWorld()
  const pay = (data: object) => () => ask(world, 'POST drink/beerOrder/pay', data)
  expect(pay({ orderId: '7001', payId: '1', payword: '000000', discountStrategy: 'jiujiao' })).toThrow('支付密码错误')
  expect(pay({ orderId: '7001', payId: '1', payword: '123456', discountStrategy: 'jifen' })).toThrow('不能抵扣')
  // The password was wrong although a discount was asked for, so the balance must still be whole.
  expect(accountOf(world, 'jiujiao').money).toBe(386)

  expect(pay({ orderId: '7003', payId: '25', verifyCode: 'K7M2QX' })).toThrow('不足')
  // The order matters: the first code does not cover this draw, the second does and is spent by
  // it. After that the code is refused for another draw, and this draw for another payment.
  pay({ orderId: '7003', payId: '25', verifyCode: 'B9T4WD' })()
  expect(pay({ orderId: '7001', payId: '25', verifyCode: 'B9T4WD' })).toThrow('已使用')
  expect(pay({ orderId: '7003', payId: '1', payword: '123456' })).toThrow('已支付')
})

it('a card that is bought counts against its store, and is deposited once', () => {
  const world = newWorld()
  const buy = (beerStoreId: string) => ask(world, 'POST customer/api/order/create/one', { skuId: productById('2012')!.skus[0].id, qty: 1, receivingType: 4, payId: 1, payword: '123456', beerStoreId })
  // Store 38 has no cards left to sell, so the same purchase only goes through at 39.
  expect(() => buy('38')).toThrow('已售罄')
  buy('39')
  const stores = ask(world, 'GET merchant/customer/nearby/list', { authCardBeer: 1 }).data.rows
  expect(stores.find(({ id }: { id: string }) => id === '39').beerBuyCount).toBe(4)

  // The card just bought is the first of those not yet deposited; its own amount is used in the
  // sums below.
  const [{ id, orderId, deputyMoneyPay }] = ask(world, 'GET order/api/liquor/card/list', { status: '0' }).data.rows
  ask(world, 'GET order/api/liquor/card/deposit', { id })
  expect(() => ask(world, 'GET order/api/liquor/card/deposit', { id })).toThrow('已存入')
  // The second deposit was refused, so the amount is added to the opening 386 once, and likewise
  // to the total already deposited.
  expect(accountOf(world, 'jiujiao').money).toBe(386 + deputyMoneyPay)
  expect(ask(world, 'GET order/api/liquor/card/statistics').data).toEqual({ waitMoney: 247.9, alreadyMoney: 500 + deputyMoneyPay })
  // The purchase also joins the queue, ahead of the entry that was there, with no progress yet.
  expect(ask(world, 'GET drink/api/line/up/list', { status: '0' }).data.rows).toMatchObject([{ orderId, progress: 0 }, { lineUpMoney: 77 }])
})
