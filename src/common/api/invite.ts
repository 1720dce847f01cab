import type { PageQuery } from '@/common/request'
import type { Amount } from '@/common/utils/money'
import type { PeriodParams } from '@/common/utils/period'
import { apiClient } from '@/common/request'

export interface InviterInfo { parentHeadUrl?: string, parentNickName?: string, parentPhone?: string }

interface Member {
  id: string | number
  userPhoto?: string
  /** The name of the account: never shown whole. */
  userName?: string
  /** The rewards that a fan has brought, or the turnover of a team member. */
  payMoney?: Amount
  createTime?: string
}

export interface FanRecord extends Member { userNickname?: string }

export interface TeamMember extends Member {
  levelName?: string
  /** How many this member has invited. */
  parentCount?: number
}

export interface InviteRewardRecord { id: string | number, title?: string, createTime?: string, money?: Amount }

export interface AssociatedStoreQuery { type: 'PERSON' | 'TEAM', name: string, startDate: string, endDate: string }

export interface AssociatedStore {
  id?: string | number
  storeId?: string | number
  logo?: string
  name?: string
  createTime?: string
  phone?: string
  licenseAddrText?: string
  orderCount?: number
  orderAmount?: Amount
  /** What the store gave back. */
  profitAmount?: Amount
}

export const getFansCount = () => apiClient.getSummary<{ totalFans: number, todayFans: number }>('customer/api/my/fans/count')

export const getParentInfo = () => apiClient.get<never, InviterInfo>('customer/api/parent/info')

export const getFansList = (data: PageQuery & PeriodParams & { userNickname?: string }) =>
  apiClient.getPage<FanRecord>('customer/api/my/fans/list', { data })

export const getInviteRewardList = (data: PageQuery & PeriodParams) =>
  apiClient.getPage<InviteRewardRecord>('customer/api/my/invite/rewards', { data })

export const getTeamFansList = (data: PageQuery) =>
  apiClient.getPage<TeamMember, { payMoneyAll?: Amount }>('customer/api/team/fans', { data })

/** `total` counts those whom the user invited, `teamCount` their fans too. */
export const getTeamInfo = (data: PageQuery) =>
  apiClient.getPage<TeamMember, { teamCount?: number, payMoneyAll?: Amount }>('customer/api/team/info', { data })

export const getRelatedStoreList = (data: PageQuery & AssociatedStoreQuery) =>
  apiClient.getPage<AssociatedStore>('customer/api/store/related/list', { data })
