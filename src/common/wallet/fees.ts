import type { AccountConvertRule, AccountTransferRule } from '@/common/api/wallet'
import type { Amount } from '@/common/utils/money'
import { isCode, withCodes } from '@/common/utils/code'
import { decimal, isAmount, missingAmount, readAmount } from '@/common/utils/money'

type Decimal = ReturnType<typeof decimal>

const least = (a: Decimal, b: Decimal) => a.lt(b) ? a : b
const percentOf = (amount: Decimal, percent: Amount) => amount.times(decimal(percent)).div(100)

export const offersDeduction = (rule?: Partial<AccountConvertRule>) => isCode(rule?.deductOpen, 1)

/** What arrives of a typed amount, and how much of its fee a third account can pay. Never more arrives than was typed. */
export function transferFigures(typed: string, rule?: Partial<AccountConvertRule>, useDeduct = false) {
  if (!rule)
    return { deductFee: missingAmount, arrival: missingAmount }
  const money = decimal(readAmount(typed))
  const base = money.times(decimal(rule.operationa ?? 1))
  const serviceFee = isCode(rule.scaleType, 1) ? percentOf(base, rule.scale) : decimal(rule.scale)
  const deductFee = least(percentOf(serviceFee, rule.deductRatio), decimal(rule.params?.deductMoney)).toFixed(2)
  const arrival = least(base.minus(serviceFee).plus(offersDeduction(rule) && useDeduct ? deductFee : 0), money).round(2)
  return { deductFee, arrival: arrival.gt(0) ? arrival.toFixed(2) : '0' }
}

/** An account without a rule gives free of charge. */
export const noFee = withCodes<AccountTransferRule>({ scaleType: 1 })

/** A fee of which the server has said nothing yet is unknown, not 0. */
export const feeText = (rule?: AccountTransferRule) => rule ? `${rule.scale ?? 0}${isCode(rule.scaleType, 1) ? '%' : ''}` : missingAmount

export const ratioText = (rule?: AccountTransferRule) => `1 : ${rule ? rule.operationa ?? 1 : missingAmount}`

/** Tokens are kept in finer parts than money. */
export const tokenDecimals = 8

/** The vouchers that an amount of tokens gives at a price, with so many decimals. */
export function estimate(amount: Amount, price: Amount, decimals: number) {
  return isAmount(amount) && isAmount(price) ? decimal(amount).times(decimal(price)).toFixed(decimals) : missingAmount
}
