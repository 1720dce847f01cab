import { daysAfter, formatDate, parseDate } from '@/common/utils/date'

/** When a message was sent, as briefly as can be told at `now`. Nothing for a time that the server did not name. */
export function formatSessionTime(value: string | number | null | undefined, yesterdayLabel: string, now = new Date()) {
  const time = value ? parseDate(value) : new Date(Number.NaN)
  const isDaysAgo = (days: number) => formatDate(time) === formatDate(daysAfter(now, -days))
  if (Number.isNaN(time.getTime()))
    return ''
  if (isDaysAgo(0))
    return formatDate(time, 'hh:MM')
  if (isDaysAgo(1))
    return `${yesterdayLabel} ${formatDate(time, 'hh:MM')}`
  return formatDate(time, time.getFullYear() === now.getFullYear() ? 'mm-dd hh:MM' : 'yyyy-mm-dd hh:MM')
}
