import type { AccountConvertRule, AccountTransferRule } from '@/common/api/wallet'
import type { Amount } from '@/common/utils/money'
import { decimal, readAmount } from '@/common/utils/money'

type Decimal = ReturnType<typeof decimal>

/** What holds until the server has named its rule. */
export const noFee: AccountTransferRule = { operationa: 1, scale: 0, scaleType: 1 }

const least = (a: Decimal, b: Decimal) => a.lt(b) ? a : b
const percentOf = (amount: Decimal, percent: Amount) => amount.times(decimal(percent)).div(100)

export const offersDeduction = (rule?: Partial<AccountConvertRule>) => Number(rule?.deductOpen) === 1

/** What arrives of a typed amount, and how much of its fee a third account can pay. Never more arrives than was typed. */
export function transferFigures(typed: string, rule: Partial<AccountConvertRule>, useDeduct = false) {
  const money = decimal(readAmount(typed))
  const base = money.times(decimal(rule.operationa ?? 1))
  const serviceFee = rule.scaleType === 1 ? percentOf(base, rule.scale) : decimal(rule.scale)
  const deductFee = least(percentOf(serviceFee, rule.deductRatio), decimal(rule.params?.deductMoney)).toFixed(2)
  const arrival = least(base.minus(serviceFee).plus(offersDeduction(rule) && useDeduct ? deductFee : 0), money).round(2)
  return { deductFee, arrival: arrival.gt(0) ? arrival.toFixed(2) : '0' }
}

export const feeText = ({ scale, scaleType }: AccountTransferRule) => `${scale ?? 0}${scaleType === 1 ? '%' : ''}`

/** The vouchers that an amount of tokens gives at a price, with so many decimals. */
export const estimate = (amount: Amount, price: Amount, decimals: number) => decimal(amount).times(decimal(price)).toFixed(decimals)
