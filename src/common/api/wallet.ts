import { apiClient } from '@/common/request'

/** What somebody earned in one role. */
export interface ProfitStatistic {
  /** Points held … */
  jifenAll?: number | string
  /** … subsidy of the last period, and of all periods. */
  lastReward?: number | string
  hadSendAll?: number | string
}

/** Points as 1 a user, 2 a merchant, 3 an agent. */
export function getUserProfitStatistic(data: { modelType: 1 | 2 | 3 }) {
  return apiClient.get<ProfitStatistic | null>('customer/api/profit/statistic', { data })
}

/** Where an account is kept: nothing for an ordinary one, its node for one on a chain. */
export function getAccountStrategy(data: { strategy: string }) {
  return apiClient.get<object | null>('customer/api/account/strategy', { data, custom: { goLogin: true } })
}

/** The reward that an order paid outside the app has earned. */
export function getActivityProfitMoney(data: { payCode: string }) {
  return apiClient.get<number>('customer/api/activity/profit/money', { data, custom: { auth: false } })
}
