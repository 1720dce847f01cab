/*
 * Pairs agent levels 1 to 4 with a label key and, in `openWhen`, the `AgentConfig` field belonging
 * to each.
 */
import type { AgentConfig } from '@/common/api/agency'

export const agentLevels: { level: number, label: string, openWhen: keyof AgentConfig }[] = [
  { level: 1, label: 'tools.省代', openWhen: 'provinceState' },
  { level: 2, label: 'tools.市代', openWhen: 'cityState' },
  { level: 3, label: 'tools.areaAgency', openWhen: 'areaState' },
  { level: 4, label: 'tools.street', openWhen: 'townState' },
]
