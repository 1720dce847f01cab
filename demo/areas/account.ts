import type { Routes } from '../routes'
import type { World } from '../world'
import { roundMoney } from '../catalogue/money'
import { defineState, isNewcomer } from '../world'

export { isNewcomer } from '../world'

export interface Shopper {
  userId: string
  nickname: string
  phone: string
  email: string
  photo: string
  /** His own invite code. */
  salt: string
  parentPhone: string
  isPayword: boolean
  isPhone: boolean
  userSex: string
  userBirthday: string
  levelName: string
  levelNumber: number
  countryArea: string
  password: string
  payPassword: string
}

/** Whose world it is: everything in it is his. A visitor who registers more accounts gets a world for each. */
export const shopperOf = defineState<Shopper>(() => ({
  userId: '10001',
  nickname: '小满',
  phone: '13800138000',
  email: 'xiaoman@example.com',
  photo: '',
  salt: 'XM2026',
  parentPhone: '',
  isPayword: true,
  isPhone: true,
  userSex: '2',
  userBirthday: '1996-05-20',
  levelName: '黄金会员',
  levelNumber: 2,
  countryArea: '86',
  password: 'demo123',
  payPassword: '123456',
}))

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

/** The logged-in shopper: his record and his accounts. */
export const account: Routes = {
  'POST customer/api/info': ({ world }) => {
    const { password: _, payPassword: __, ...record } = shopperOf(world)
    return record
  },
  'GET customer/api/account': ({ world }) => ({ data: accountsOf(world) }),
  'GET customer/api/newStatus': ({ world }) => ({ data: { newUser: isNewcomer(world), newStore: false } }),
  'GET customer/api/message/group/count': () => ({ data: [] }),
}
