import type { Period } from '@/common/utils/period'
import { daysAfter, formatDate } from '@/common/utils/date'
import { periodDays } from '@/common/utils/period'

/** When fans were invited: from so many days ago until so many, or between two months. */
export type FansPeriod = { daysAgo: [first: number, last: number] } | Period

export const dayPresets: { label: string, value: FansPeriod }[] = [
  { label: '今日', value: { daysAgo: [0, 0] } },
  { label: '昨日', value: { daysAgo: [1, 1] } },
  { label: '近7日', value: { daysAgo: [6, 0] } },
]

export function fansDays(period: FansPeriod | undefined, now: Date) {
  if (!period || !('daysAgo' in period))
    return periodDays(period, now)
  const [beginTime, endTime] = period.daysAgo.map(days => formatDate(daysAfter(now, -days), 'yyyy-mm-dd'))
  return { beginTime, endTime }
}
