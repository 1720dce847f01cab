/*
 * Checks the bookkeeping of the demo accounts: what an account holds must follow from its records,
 * and a refused movement must leave no trace. Money is moved through moveMoney() and then seen
 * from two sides, as totals from accountsOf() and as histories from recordsOf() or movementsOf().
 * The last tests cover what is refused beforehand, namely malformed amounts and wrong pay
 * passwords.
 */
import type { Movement } from '../../demo/account/wallet'
import { randomUUID } from 'node:crypto'
import { expect, it } from 'vitest'
import { recordsOf } from '../../demo/account/records'
import { checkPayPassword, shopperOf } from '../../demo/account/shopper'
import { accountOf, accountsOf, amountAsked, movementsOf, moveMoney } from '../../demo/account/wallet'
import { ordersOf, payOrders } from '../../demo/orders'
import { worldById } from '../../demo/world'

const newWorld = () => worldById(randomUUID())
const move = (strategy: string, amount: number, frozen = false): Movement => ({ strategy, amount, frozen, type: 'conversion', remark: '转换' })

it('the records of every account add up to what it holds, and were never overdrawn', () => {
  const world = newWorld()
  payOrders({ world, headers: {}, data: { payId: 1, password: '123456' } }, [ordersOf(world)[0]])
  // Both halves go in one call: the usable part loses 100 and the frozen part gains them, so
  // moneyAll stays the same.
  moveMoney(world, move('jifen', -100), move('jifen', 100, true))
  for (const { strategy, money, frozenMoney, moneyAll } of accountsOf(world)) {
    expect(moneyAll).toBeCloseTo(money + frozenMoney)
    for (const frozen of [false, true]) {
      let held = 0
      // Records are added up from the oldest, hence the reversal. After each one, last must equal
      // the running sum, which may not drop below zero at any point on the way.
      for (const { cost, last, isout } of recordsOf(world, strategy, { frozen }).reverse()) {
        held += cost
        expect(last, strategy).toBeCloseTo(held)
        expect(last, strategy).toBeGreaterThanOrEqual(0)
        expect(isout).toBe(cost > 0 ? 1 : 0)
      }
      expect(held, strategy).toBeCloseTo(frozen ? frozenMoney : money)
    }
  }
  const purchases = ordersOf(world).filter(({ payTime, orderPayType }) => payTime && orderPayType === 'SYS')
  expect(recordsOf(world, 'yue').filter(({ paycode }) => paycode).map(({ paycode, cost }) => [paycode, -cost]))
    .toEqual(purchases.map(({ payId, orderMoneyPay }) => [payId, orderMoneyPay]))
})

it('a newcomer has empty accounts without records', () => {
  const world = worldById(`${randomUUID()}_1`)
  expect(accountsOf(world).filter(({ strategy, moneyAll }) => moneyAll || recordsOf(world, strategy).length)).toEqual([])
})

// The first movement, 5 into yue, is valid by itself. If it were booked before the second is
// checked, the balance would read 1285.5 instead of 1280.5. NaN needs a check of its own, because
// any comparison with it is false and a test for overdrawing would let it pass.
it.each([
  [move('jifen', -3620.01), '账户余额不足'],
  [move('jifen', -481, true), '账户余额不足'],
  [move('gold', 1), '账户不存在'],
  [move('jifen', Number.NaN), '金额不正确'],
])('movements are booked together or not at all: %o', (second, refusal) => {
  const world = newWorld()
  expect(() => moveMoney(world, move('yue', 5), second)).toThrow(refusal)
  expect([accountOf(world, 'yue').money, movementsOf(world)]).toEqual([1280.5, []])
})

// Number() would accept several of these, reading 1e3 as 1000 and the empty text as 0, so the text
// itself has to be checked.
it.each(['-1', '0', '0.001', '1e3', '', undefined])('%s is no amount', (value) => {
  expect(() => amountAsked(value)).toThrow('请输入正确的金额')
})

it('a pay password that was never set matches nothing', () => {
  const world = newWorld()
  checkPayPassword(world, '123456')
  expect(() => checkPayPassword(world, '654321')).toThrow('支付密码错误')
  // The shopper is changed in place. An empty password would equal the empty input in a plain
  // comparison, so this case must be refused before comparing.
  shopperOf(world).payPassword = ''
  expect(() => checkPayPassword(world, '')).toThrow('请先设置支付密码')
})
