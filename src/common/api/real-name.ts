import type { Code } from '@/common/utils/code'
import { apiClient, jsonHeader } from '@/common/request'

export interface RealNameStatus {
  /** 0 or absent not asked for, 1 in review, 2 verified; anything else rejected. */
  status?: Code | null
  realName?: string
  idcard?: string
  linkPhone?: string
  /** Why it was rejected. */
  remark?: string
}

export const getRealNameInfo = () => apiClient.get<RealNameStatus | null>('customer/api/realName/info')

/** "1" turns on both the recognition of ID cards and the provider's signing of bank cards. */
export const getOcrSwitch = () => apiClient.get<{ data?: string } | null>('system/api/basics/ocr/switch')

/** `front` and `back` are the paths of the ID card's photos on the file host. */
export function submitRealName(data: { realName: string, linkPhone: string, idcard: string, front: string, back: string }) {
  return apiClient.post('customer/api/authen', { data, header: jsonHeader, custom: { isLoading: true, showMsg: true } })
}
