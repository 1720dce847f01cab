import type { RegionId } from './address'
import type { Code } from '@/common/utils/code'
import { apiClient } from '@/common/request'

export interface AgentConfig {
  /** Each is truthy when its level is open for applications. */
  provinceState?: unknown
  cityState?: unknown
  areaState?: unknown
  townState?: unknown
  background?: string
  /** HTML. */
  agreementContent?: string
}

export interface AgencyApplication {
  id: number | string
  /** 1 province, 2 city, 3 district, 4 street. */
  agentLevel?: Code
  agentAddress?: string
  createTime?: string
  /** 0 under review, 1 approved, 2 refused. */
  state?: Code
  reason?: string
}

export const getAgentConfig = () => apiClient.get<AgentConfig>('customer/api/agent/config')

/** `agentArea` is the deepest region that was chosen, whatever the level. */
export const applyAgent = (data: { agentLevel: number, agentArea: RegionId }) =>
  apiClient.post('customer/api/agent/apply', { data, custom: { isLoading: true, showMsg: true } })

export const getAgentApplyList = () => apiClient.get<AgencyApplication[]>('customer/api/agent/apply/list')
