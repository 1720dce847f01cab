import type { Routes } from '../routes'
import { defineState } from '../world'

/** The demo's shopper. */
export const shopperOf = defineState(() => ({
  userId: '10001',
  nickname: '小满',
  phone: '13800138000',
  email: 'xiaoman@example.com',
  photo: '',
  salt: 'XM2026',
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

export const accountsOf = defineState(() => [
  { id: 1, strategy: 'yue', name: '余额', money: 1280.5, frozenMoney: 0, moneyAll: 1280.5, isDefault: 'Y' },
  { id: 2, strategy: 'jifen', name: '积分', money: 3620, frozenMoney: 0, moneyAll: 3620, isDefault: 'N' },
])

/** The logged-in shopper: record, accounts, counts. */
export const account: Routes = {
  'POST customer/api/info': ({ world }) => {
    const { password: _, payPassword: __, ...record } = shopperOf(world)
    return record
  },
  'GET customer/api/account': ({ world }) => ({ data: accountsOf(world) }),
  'GET order/api/main/count': () => ({ pendingOrderCount: 0, deliverOrderCount: 0, receivingOrderCount: 0, evaluateOrderCount: 0, refundOrderCount: 0 }),
  'GET customer/api/newStatus': () => ({ data: { newUser: false, newStore: false } }),
  'GET customer/api/message/group/count': () => ({ data: [] }),
}
