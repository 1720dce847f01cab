import type { Order } from './orders'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import type { PeriodParams } from '@/common/utils/period'
import { apiClient, apiPath } from '@/common/request'

export interface TeamOrder extends Order {
  /** 2: bought in a group. */
  orderMold?: Code
  orderGroupNum?: number
  orderGroupNowNum?: number
  orderGroupUserPhotos?: string[]
}

/** The commission on an order of somebody in the user's team. */
export interface TeamRewardLog {
  id: string | number
  /** Who ordered … */
  userPhoto?: string
  userNickName?: string
  userName?: string
  userLevelName?: string
  /** … and who invited them. */
  targetNickName?: string
  targetUserName?: string
  targetLevelName?: string
  money?: Amount
  /** 0 pending, 1 paid out, 2 cancelled. */
  state?: Code
  receivingStatus?: Code
  params?: { order?: TeamOrder }
}

interface TeamTurnover { data?: { total?: number } | null, orderMoney?: Amount }

/** `orderCount` and `orderMoney` sum up the orders; several rows may belong to one of them. */
export async function getTeamRewardLogList(query: PageQuery & PeriodParams & { userNickName?: string, state?: number }) {
  const { data, ...page } = await apiClient.getPage<TeamRewardLog, TeamTurnover>('customer/api/team/reward/log/list', { data: query })
  return { ...page, orderCount: data?.total }
}

export const getTeamRewardLog = (id: string) => apiClient.get<TeamRewardLog>(apiPath`customer/api/team/reward/log/${id}`)
