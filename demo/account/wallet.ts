import type { WalletAccount } from '../../src/common/api/user'
import type { AccountRecord as ApiRecord } from '../../src/common/api/wallet'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import type { TransactionType } from './kinds'
import { roundMoney } from '../catalogue/money'
import { dateTime } from '../catalogue/time'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { accountKinds, typeIdOf } from './kinds'

export interface Movement {
  strategy: string
  /** Positive: income. Negative: expense. */
  amount: number
  type: TransactionType
  /** The title of its record. */
  remark: string
  /** Moves the frozen part of the account in place of the available one. */
  frozen?: boolean
  paycode?: string
}

/** One line of the ledger. `last` is what that part of the account held afterwards. */
export function toRecord(movement: Movement, { id, time, last }: { id: number, time: number, last: number }) {
  const { strategy, amount, type, remark, frozen = false, paycode = '' } = movement
  return {
    id,
    strategy,
    frozen,
    remark,
    createTime: dateTime(time),
    isout: amount > 0 ? 1 : 0,
    cost: amount,
    typeid: typeIdOf(type),
    paycode,
    last,
  } satisfies Plain<ApiRecord> & Pick<Movement, 'strategy' | 'frozen'>
}

export type AccountRecord = ReturnType<typeof toRecord>

const ledgerOf = defineState(() => [] as AccountRecord[])

/** What has moved since the demo opened, the oldest first. `recordsOf` has the shopper's past, too. */
export const movementsOf = (world: World): readonly AccountRecord[] => ledgerOf(world)

/** Amounts are read from the ledger, so none can change without a record. */
export function accountsOf(world: World) {
  return accountKinds.map(({ id, strategy, name, ...opening }) => {
    const held = (frozen: boolean, atFirst: number) =>
      ledgerOf(world).filter(record => record.strategy === strategy && record.frozen === frozen).pop()?.last ?? (isNewcomer(world) ? 0 : atFirst)
    const money = held(false, opening.money)
    const frozenMoney = held(true, opening.frozenMoney)
    return { id, strategy, name, money, frozenMoney, moneyAll: roundMoney(money + frozenMoney), isDefault: strategy === 'yue' ? 'Y' : 'N' } as const satisfies WalletAccount
  })
}

export function accountOf(world: World, strategy: unknown) {
  const account = accountsOf(world).find(account => account.strategy === strategy)
  if (!account)
    throw new Refusal('账户不存在')
  return account
}

/** Above the ids of the past. */
const firstRecordId = 10_001

/**
 * The one way that money moves. Several movements, such as both sides of a conversion, are booked together or not at
 * all: no account is overdrawn. An amount of 0 leaves no record.
 */
export function moveMoney(world: World, ...movements: Movement[]) {
  const ledger = ledgerOf(world)
  const start = ledger.length
  try {
    for (const movement of movements) {
      const account = accountOf(world, movement.strategy)
      if (!Number.isFinite(movement.amount))
        throw new Refusal('金额不正确')
      const amount = Math.sign(movement.amount) * roundMoney(Math.abs(movement.amount))
      const last = roundMoney((movement.frozen ? account.frozenMoney : account.money) + amount)
      if (last < 0)
        throw new Refusal('账户余额不足')
      if (amount)
        ledger.push(toRecord({ ...movement, amount }, { id: firstRecordId + ledger.length, time: Date.now(), last }))
    }
  }
  catch (error) {
    ledger.length = start
    throw error
  }
  return ledger.slice(start)
}

/** An amount that a request names. A negative one would turn an expense into an income. */
export function amountAsked(value: unknown) {
  if (!/^\d+(?:\.\d{1,2})?$/.test(String(value)) || !Number(value))
    throw new Refusal('请输入正确的金额')
  return Number(value)
}
