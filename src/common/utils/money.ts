import Big from 'big.js'

export type Amount = number | string | null | undefined

/** Placeholder for a missing amount: "0.00" would be a price. */
export const missingAmount = '--'

function parse(amount: Amount) {
  try {
    return new Big(String(amount).trim())
  }
  catch {
    return undefined
  }
}

/** Whether there is a number at all. Ask before money moves: 0 is an amount; null, "" and NaN are not. */
export const isAmount = (amount: Amount): boolean => !!parse(amount)

/** An exact decimal, for parts that add nothing when absent (a fee, a discount). For a price or a balance, ask `isAmount` first. */
export const decimal = (amount: Amount) => parse(amount) ?? new Big(0)

/** Whether an amount is worth a word: there, and not 0, which servers write as "0" or "0.00", too. */
export const isSome = (amount: Amount) => !decimal(amount).eq(0)

/** Whether an amount, or a number of pieces, is above a limit. A limit of 0 is none, like a missing one; servers write it as "0" or "0.00", too. */
export const exceeds = (amount: Amount, limit: Amount) => decimal(limit).gt(0) && decimal(amount).gt(decimal(limit))

/** What is calculated from a missing amount is missing, too. */
const calculation = (calculate: (a: Big, b: Big) => Big | undefined) => (a: Amount, b: Amount) => {
  const [first, second] = [parse(a), parse(b)]
  return first && second && calculate(first, second)?.toNumber()
}

export const $accAdd = calculation((a, b) => a.plus(b))
export const $accMul = calculation((a, b) => a.times(b))
export const $accDiv = calculation((a, b) => b.eq(0) ? undefined : a.div(b))

/** An amount as it is shown. */
export const formatMoney = (amount: Amount) => parse(amount)?.toFixed(2) ?? missingAmount

/** A typed amount as it may be sent: above 0, with at most so many decimals. Nothing for any other text. */
export function readAmount(typed: string, decimals = 2) {
  const text = typed.trim()
  return new RegExp(`^\\d*(?:\\.\\d{0,${decimals}})?$`).test(text) && decimal(text).gt(0) ? decimal(text).toFixed() : undefined
}

/** The most that can be sent of a balance, which the server may keep with more decimals than it takes. */
export const wholeBalance = (balance: Amount, decimals = 2) => parse(balance)?.round(decimals, Big.roundDown).toFixed() ?? ''

/** The sum of amounts that all have to be there. */
export const sumOf = (amounts: Amount[]) => amounts.reduce<number | undefined>((sum, amount) => $accAdd(sum, amount), 0)
