import type { World } from '../world'
import { roundMoney } from '../catalogue/money'
import { defineState, isNewcomer } from '../world'

export const accountsOf = defineState((world) => {
  const wallet = (id: number, strategy: string, name: string, money: number, isDefault: string) =>
    ({ id, strategy, name, money: isNewcomer(world) ? 0 : money, frozenMoney: 0, moneyAll: isNewcomer(world) ? 0 : money, isDefault })
  return [wallet(1, 'yue', '余额', 1280.5, 'Y'), wallet(2, 'jifen', '积分', 3620, 'N')]
})

/** Adds to a shopper's account, or takes from it. */
export function credit(world: World, strategy: string, money: number) {
  const account = accountsOf(world).find(account => account.strategy === strategy)
  if (account)
    account.money = roundMoney(account.money + money)
}
