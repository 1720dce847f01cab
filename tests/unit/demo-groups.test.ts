/*
 * Checks what becomes of a group purchase after payment. An order is priced, created and paid from
 * the wallet, then the faked clock moves on while the demo's own timers fill the group or let it
 * fail. The clock has to be faked before the order is made, or those timers would run in real
 * time.
 */
import type { World } from '../../demo/world'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { accountOf } from '../../demo/account/wallet'
import { products } from '../../demo/catalogue/products'
import { createOrder, payOrders, states } from '../../demo/orders'
import { seatPaidWith } from '../../demo/orders/groups'
import { priceOrder } from '../../demo/orders/pricing'
import { linesAsked } from '../../demo/orders/purchase'
import { modes } from '../../demo/payments/modes'
import { worldById } from '../../demo/world'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function buyTogether(world: World, people: number) {
  const sku = products.find(({ groupBuy }) => groupBuy?.people === people)!.skus.find(({ groupBuy }) => groupBuy)!
  const [order] = createOrder(world, priceOrder(world, { lines: linesAsked.inTeam(world, { skuId: sku.id, qty: 1 }), receivingType: 1, receivedId: '1' }))
  const { id } = modes.find(({ strategy }) => strategy === 'yue')!
  const { paycode } = payOrders({ world, headers: {}, data: { payType: 'SYS', payId: id, payword: '123456' } }, [order])
  // The payment code leads back to the seat, which holds both the team and the order.
  return seatPaidWith(paycode)!
}

it('other shoppers complete a small group, and only then is its order shipped', () => {
  const { team, order } = buyTogether(worldById('small-group'), 3)
  // After 80 seconds two of three have joined and the order still waits; by 200 seconds it is full
  // and shipped.
  vi.advanceTimersByTime(80_000)
  expect([team.members.length, order.receivingStatus]).toEqual([2, states.toShip])
  vi.advanceTimersByTime(120_000)
  expect([team.members.length, order.receivingStatus]).toEqual([3, states.toReceive])
})

it('a large group fails without friends, and is paid back', () => {
  const world = worldById('large-group')
  // Taken out as a number before paying, so it can be compared with the balance after the refund.
  const { money } = accountOf(world, 'yue')
  const { order } = buyTogether(world, 5)
  expect(accountOf(world, 'yue').money).toBeLessThan(money)
  vi.advanceTimersByTime(200_000)
  expect([order.receivingStatus, accountOf(world, 'yue').money]).toEqual([states.closed, money])
})
