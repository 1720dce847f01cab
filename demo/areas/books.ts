import type { Routes } from '../routes'
import type { World } from '../world'
import { accountOf, accountsOf, movementsOf } from '../account/wallet'
import { ordersOf } from '../orders'
import { paymentsIn } from '../payments'
import { guest } from '../routes'

function booksOf(world: World) {
  const orders = ordersOf(world).map(({ id, orderMoneyPay, receivingStatus }) => ({ id, money: orderMoneyPay, status: receivingStatus }))
  const payments = paymentsIn(world).map(({ paycode, title, money, state }) => ({ paycode, title, money, state }))
  return {
    balance: accountOf(world, 'yue').money,
    /** By strategy. */
    accounts: Object.fromEntries(accountsOf(world).map(({ strategy, money, frozenMoney }) => [strategy, { money, frozenMoney }])),
    /** Since the demo opened, the oldest first. */
    movements: movementsOf(world).map(({ strategy, cost, remark, frozen }) => ({ strategy, amount: cost, remark, frozen })),
    /** Goods orders, the newest first. */
    orders,
    /** Payments of every kind and in every state, the oldest first. The shopper's unpaid orders have one each from the start. */
    payments,
    /** The amounts of those that were paid. */
    paid: payments.filter(({ state }) => state === 'paid').map(({ money }) => money),
  }
}

export type Books = ReturnType<typeof booksOf>

/** What tests look up: whether anything was ordered, paid or moved twice. */
export const routes: Routes = {
  'GET order/api/demo/books': guest(({ world }) => booksOf(world)),
}
