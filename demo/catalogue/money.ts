/** Amounts are yuan with cents; sums of them gather binary dust. */
export const roundMoney = (amount: number) => Math.round(amount * 100 + 1e-6) / 100

export const sumOf = <Row>(rows: Row[], amount: (row: Row) => number) => roundMoney(rows.reduce((sum, row) => sum + amount(row), 0))
