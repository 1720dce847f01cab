import Big from 'big.js'

export const zero = new Big(0)

export const total = (amounts: Big[]) => amounts.reduce((sum, amount) => sum.plus(amount), zero)

export const least = (...amounts: Big[]) => amounts.reduce((least, amount) => amount.lt(least) ? amount : least)

/** Splits an amount in proportion to some others, to the cent. No part is greater than what it is measured by. */
export function split(amount: Big, measures: Big[]) {
  let left = amount
  let measure = total(measures)
  return measures.map((own) => {
    const part = measure.gt(0) ? left.times(own).div(measure).round(2) : zero
    left = left.minus(part)
    measure = measure.minus(own)
    return part
  })
}
