import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient } from '@/common/request'

export interface CheckInDay {
  id: string | number
  isCheck?: Code
  /** The day's reward, and the strategy of the account that it goes to. */
  pint?: number
  rewardWhither?: string
  /** The same for the run of days that ends here. */
  extraPint?: number
  extraRewardWhither?: string
  extraStatus?: Code
  extraRewardType?: Code
}

export interface CheckInConfig {
  backgroundUrl?: string
  /** Today's check-in is done. */
  isday?: Code
  list?: CheckInDay[]
}

export interface CheckInRecord { id: string | number, remark?: string, createTime?: string, point?: number }

export const getCheckInConfig = () => apiClient.get<CheckInConfig>('customer/api/check/getCheckFig')

export const checkIn = () => apiClient.post('customer/api/check/userCheck')

export const getCheckInRules = () => apiClient.get<string>('customer/api/check/getRegulationTxt')

export const getCheckInRecordList = (data: PageQuery) => apiClient.getPage<CheckInRecord>('customer/api/check/records', { data })
