/** Amounts are yuan with cents; sums of them gather binary dust. */
export const roundMoney = (amount: number) => Math.round(amount * 100 + 1e-6) / 100
