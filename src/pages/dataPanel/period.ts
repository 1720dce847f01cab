/*
 * Turns a chosen period into its first and last day as text, beside the labels to choose from.
 */
import type { PanelDays } from '@/common/api/data-panel'
import { formatDate } from '@/common/utils/date'

export const quickChoices = ['今日', '本周', '本月'] as const
export const periodTabs = ['全部', ...quickChoices, '自定义时间'] as const

export type QuickChoice = typeof quickChoices[number]
export type PeriodTab = typeof periodTabs[number]

/** The days of a period that ends today. A week begins on Monday. */
export function daysOf(choice: QuickChoice | '全部', now: Date): PanelDays {
  if (choice === '全部')
    return { startTime: '', endTime: '' }
  // On Wednesday the 2nd the week starts at 2 - 2 = 0, which Date reads as the last day of the
  // month before.
  const firstDay = { 今日: now.getDate(), 本周: now.getDate() - (now.getDay() + 6) % 7, 本月: 1 }[choice]
  return { startTime: formatDate(new Date(now.getFullYear(), now.getMonth(), firstDay), 'yyyy-mm-dd'), endTime: formatDate(now, 'yyyy-mm-dd') }
}
