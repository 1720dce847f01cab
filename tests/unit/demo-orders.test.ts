/*
 * Prices purchases, turns them into orders and pays, closes and refunds those orders, checking
 * amounts to the cent. A purchase made by buy() goes through priceOrder(), whose result feeds both
 * the preview and createOrder(). The order that comes back is then handed to payOrders(), moveOn()
 * or refundOrder(), and the effects are read from stock, coupons, accounts and payments. These
 * belong to a world, so each test makes its own and passes it on at each step.
 */
import type { Purchase } from '../../demo/orders/purchase'
import type { World } from '../../demo/world'
import { describe, expect, it } from 'vitest'
import { accountsOf, movementsOf } from '../../demo/account/wallet'
import { receiveCoupon, walletOf } from '../../demo/catalogue/coupons'
import { skuById } from '../../demo/catalogue/products'
import { stockOf } from '../../demo/catalogue/stock'
import { createOrder, moveOn, ordersOf, payOrders, refundOrder, states } from '../../demo/orders'
import { previewRecord } from '../../demo/orders/preview'
import { priceOrder } from '../../demo/orders/pricing'
import { lineOf } from '../../demo/orders/purchase'
import { decide, paymentByCode, paymentsIn, settle } from '../../demo/payments'
import { worldById } from '../../demo/world'

/**
 * The counter gives each call an id that was not used before in these tests, so stock, coupons and
 * balances changed by one test do not reach the next.
 */
let worlds = 0
const newWorld = () => worldById(`orders-${++worlds}`)

/**
 * Integer-like keys come out of Object.entries in ascending order, however the literal is written.
 * The fields in more are spread last and so replace the defaults, as receivingType: 3 does.
 */
function buy(lines: Record<string, number>, more: Partial<Purchase> = {}): Purchase {
  return { lines: Object.entries(lines).map(([skuId, count]) => lineOf(skuId, count)), receivingType: 1, receivedId: '1', ...more }
}

const preview = (world: World, purchase: Purchase) => previewRecord(world, priceOrder(world, purchase))

// The first five amounts can be followed by hand, apart from the third. A courier adds 6 to 28.41,
// which makes 34.41; points take off a tenth, 2.84, and leave 25.57; the code of a friend takes
// off 5 and leaves 23.41.
describe('prices of an order', () => {
  // Apples cost a gold member 28.41 of 29.9
  it.each([
    ['for a member', buy({ 100101: 1 }), 28.41],
    ['with a courier', buy({ 100101: 1 }, { receivingType: 3 }), 34.41],
    ['with a courier for nothing, and a reduction', buy({ 100103: 2 }, { receivingType: 3 }), 162.6],
    ['with points for a tenth', buy({ 100101: 1 }, { deductions: { 100101: 'jifen' } }), 25.57],
    ['with the code of a friend', buy({ 100101: 1 }, { shareCode: 'XIAOMAN2026SHARE' }), 23.41],
    ['without the goods that no courier takes along', buy({ 100101: 4, 100201: 1 }, { receivingType: 3 }), 41.9],
  ])('%s', (_, purchase, toPay) => expect(preview(newWorld(), purchase).payMoney).toBe(toPay))

  it('add up, on the whole and store by store', () => {
    const world = newWorld()
    // Coupons have to be in the wallet before pricing. The purchase names none, so pricing itself
    // finds those that apply.
    for (const code of ['ALL10', 'FRESH15'])
      receiveCoupon(world, code)
    const purchase = buy({ 100101: 3, 100801: 1, 500102: 2, 300701: 1 }, { shareCode: 'XIAOMAN2026SHARE', deductions: { 100101: 'jifen', 300701: 'jifen' } })
    const { money, moneyDis, couponMoney, moneyDeduction, freight, payMoney } = preview(world, purchase)
    // Without this check the sum below could hold simply because a reduction was zero and had
    // never been worked out.
    expect([moneyDis, couponMoney, moneyDeduction].every(Boolean)).toBe(true)
    expect(money - moneyDis - couponMoney - moneyDeduction + freight).toBeCloseTo(payMoney, 9)
    const orders = createOrder(world, priceOrder(world, purchase))
    expect(orders.map(({ storeId }) => storeId)).toEqual(['1', '3', '7'])
    // The reductions are shared out among three orders here. Nothing may be lost or gained in the
    // division, or the shopper would pay another sum than the preview has shown.
    expect(orders.reduce((sum, { orderMoneyPay }) => sum + orderMoneyPay, 0)).toBeCloseTo(payMoney, 9)
  })
})

describe('an order', () => {
  const points = (world: World) => accountsOf(world).find(({ strategy }) => strategy === 'jifen')!.money
  const balance = (world: World) => accountsOf(world).find(({ strategy }) => strategy === 'yue')!.money

  it('takes stock, coupons and points, and gives them back when it closes', () => {
    const world = newWorld()
    receiveCoupon(world, 'FRESH15')
    const apples = skuById('100102')!
    // Noted after the coupon is received but before the order exists, so that the last check can
    // ask for exactly this state again.
    const before = [stockOf(world, apples), points(world)]
    const [order] = createOrder(world, priceOrder(world, buy({ 100102: 2 }, { deductions: { 100102: 'jifen' } })))
    // toBe compares identity: the list holds the very object that createOrder() returned, with the
    // newest order first. That is why later changes can be read from order without fetching it
    // again.
    expect(ordersOf(world)[0]).toBe(order)
    // The coupon received last stands at the end of the wallet.
    expect(walletOf(world).at(-1)!.usedAt).toBeTruthy()
    expect(stockOf(world, apples)).toBe(before[0] - 2)
    expect(points(world)).toBeLessThan(before[1])
    moveOn(order, states.closed)
    expect(walletOf(world).at(-1)!.usedAt).toBeUndefined()
    expect([stockOf(world, apples), points(world)]).toEqual(before)
  })

  it('gives the coupon of the whole shop back, too', () => {
    const world = newWorld()
    receiveCoupon(world, 'ALL10')
    const [order] = createOrder(world, priceOrder(world, buy({ 100102: 3 })))
    expect(walletOf(world).at(-1)!.usedAt).toBeTruthy()
    moveOn(order, states.closed)
    expect(walletOf(world).at(-1)!.usedAt).toBeUndefined()
  })

  it('is paid once', () => {
    const world = newWorld()
    // With payId 1 the money comes from the balance, which asks for the pay password as well.
    const request = { world, headers: {}, data: { payId: 1, payword: '123456' } }
    const [order] = createOrder(world, priceOrder(world, buy({ 100101: 1 })))
    const before = balance(world)
    payOrders(request, [order])
    expect(order.receivingStatus).toBe(states.toShip)
    expect(balance(world)).toBeCloseTo(before - 28.41, 9)
    // The second call does not throw. It answers with state 1, and the balance stays at 28.41
    // below where it began.
    expect(payOrders(request, [order])).toMatchObject({ state: '1' })
    expect(balance(world)).toBeCloseTo(before - 28.41, 9)
  })
})

describe('a repaid order', () => {
  const byWechat = (world: World) => ({ world, headers: {}, data: { payId: 2 } })
  const byBalance = (world: World) => ({ world, headers: {}, data: { payId: 1, payword: '123456' } })
  const apples = (world: World) => createOrder(world, priceOrder(world, buy({ 100101: 1 })))

  it('can be paid twice: a payment on its way neither stops the next, nor is stopped by it', () => {
    const world = newWorld()
    const [order] = apples(world)
    // payOrders() returns only a code here; the payment behind it has to be looked up before it
    // can be decided and settled.
    const first = paymentByCode(world, payOrders(byWechat(world), [order]).paycode)
    // Approval leaves the payment in the state settling, not yet paid. That opens the gap in which
    // the order can be paid a second time.
    decide(first, 'approve')
    const { paycode } = payOrders(byBalance(world), [order])
    expect(first.state).toBe('settling')
    // The slower payment arrives after the order has been paid from the balance. It is still
    // recorded as paid, but the order keeps the payId and orderPayType of the payment that reached
    // it first.
    settle(first)
    expect(paymentsIn(world).filter(({ state }) => state === 'paid')).toHaveLength(2)
    expect(order).toMatchObject({ payId: paycode, orderPayType: 'SYS', receivingStatus: states.toShip })
  })

  it('is refunded in parts, and never by more than was paid', () => {
    const world = newWorld()
    const [order] = apples(world)
    payOrders(byBalance(world), [order])
    refundOrder(world, order, 10)
    // After the first 10 only 18.41 of the 28.41 is left, so 20 is refused even though it is less
    // than the full price.
    expect(() => refundOrder(world, order, 20)).toThrow('可退金额')
    moveOn(order, states.closed)
    // Closing refunds the rest without being told an amount: 28.41 - 10 = 18.41. The refused 20
    // leaves no movement, and the three that remain add up to zero.
    expect(movementsOf(world).map(({ cost }) => cost)).toEqual([-28.41, 10, 18.41])
  })
})
