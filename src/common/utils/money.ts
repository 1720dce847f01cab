import Big from 'big.js'

type Amount = number | string | null | undefined

/** An exact decimal; what is no number counts as 0. */
export function decimal(amount: Amount) {
  try {
    return new Big(amount || 0)
  }
  catch {
    return new Big(0)
  }
}

export const $accAdd = (a: Amount, b: Amount) => decimal(a).plus(decimal(b)).toNumber()
export const $accMul = (a: Amount, b: Amount) => decimal(a).times(decimal(b)).toNumber()
export const $accDiv = (a: Amount, b: Amount) => decimal(a).div(decimal(b)).toNumber()

/** An amount as it is shown. */
export const formatMoney = (amount: Amount) => decimal(amount).toFixed(2)
