import type { World } from '../world'
import type { AccountRecord, Movement } from './wallet'
import { roundMoney } from '../catalogue/money'
import { dayMs } from '../catalogue/time'
import { ordersOf } from '../orders'
import { paymentsIn } from '../payments'
import { defineState, isNewcomer } from '../world'
import { pastMovements } from './history'
import { accountKinds } from './kinds'
import { movementsOf, toRecord } from './wallet'

type Dated = Movement & { time: number }

/** The orders that were paid from the balance before the demo opened. */
function pastPurchases(world: World): Dated[] {
  const recent = paymentsIn(world).map(({ paycode }) => paycode)
  return ordersOf(world)
    .filter(({ payTime, orderPayType, payId }) => payTime && orderPayType === 'SYS' && !recent.includes(payId))
    .map(({ orderMoneyPay, deputys, payId, payTime }) => (
      { strategy: 'yue', amount: -orderMoneyPay, type: 'purchase', remark: deputys[0].commodityName, paycode: payId, time: new Date(payTime!).getTime() }
    ))
}

/** The records of one part of an account, the newest first, counted back from what it holds. */
function countBack(movements: Dated[], held: number, part: Pick<Movement, 'strategy' | 'frozen'>) {
  let last = held
  const lines = movements.sort((a, b) => b.time - a.time).map((movement) => {
    const line = { movement, last }
    last = roundMoney(last - movement.amount)
    return line
  })
  if (last)
    lines.push({ movement: { ...part, amount: last, type: 'transfer', remark: '原会员卡结转', time: Date.now() - 300.4 * dayMs }, last })
  return lines
}

const pastRecordsOf = defineState((world): AccountRecord[] => {
  if (isNewcomer(world))
    return []
  const all = pastPurchases(world)
  for (const [strategy, movements] of Object.entries(pastMovements)) {
    for (const [daysAgo, amount, type, remark, part] of movements) // not all at one time of day
      all.push({ strategy, amount, type, remark, frozen: !!part, time: Date.now() - (daysAgo + daysAgo % 7 / 37) * dayMs })
  }
  return accountKinds
    .flatMap(({ strategy, money, frozenMoney }) => [false, true].flatMap(frozen =>
      countBack(all.filter(one => one.strategy === strategy && !!one.frozen === frozen), frozen ? frozenMoney : money, { strategy, frozen })))
    .map(({ movement, last }, index, { length }) => toRecord(movement, { id: length - index, time: movement.time, last }))
})

/** The records of an account's available part, or of its frozen one, the newest first. */
export function recordsOf(world: World, strategy: string, { frozen = false } = {}) {
  return [...[...movementsOf(world)].reverse(), ...pastRecordsOf(world)].filter(record => record.strategy === strategy && record.frozen === frozen)
}
