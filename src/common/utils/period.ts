import { formatDate, parseDate } from './date'

/** A stretch of time that a list is cut to: the last months up to today, or from one month ("yyyy-mm") to another. */
export type Period = { months: number } | { from: string, to: string }

/** The same day some months earlier, or the last day of that month when it is shorter. */
function monthsBefore(day: Date, months: number) {
  const lastDay = new Date(day.getFullYear(), day.getMonth() - months + 1, 0)
  return new Date(lastDay.getFullYear(), lastDay.getMonth(), Math.min(day.getDate(), lastDay.getDate()))
}

/** The first and the last day that the server is asked for. It takes a month by its first day, at both ends. */
export function periodDays(period: Period | undefined, now: Date): { beginTime?: string, endTime?: string } {
  if (!period)
    return {}
  const [begin, end] = 'months' in period ? [monthsBefore(now, period.months), now] : [parseDate(period.from), parseDate(period.to)]
  return { beginTime: formatDate(begin, 'yyyy-mm-dd'), endTime: formatDate(end, 'yyyy-mm-dd') }
}

/** The same days from their first to their last second, as the lists of account records want them. */
export function periodTimes(period: Period | undefined, now: Date): ReturnType<typeof periodDays> {
  const { beginTime, endTime } = periodDays(period, now)
  return period ? { beginTime: `${beginTime} 00:00:00`, endTime: `${endTime} 23:59:59` } : {}
}

/** The first and the last day of a month ("yyyy-mm"). */
export function monthDays(month: string) {
  const first = parseDate(month)
  return [first, new Date(first.getFullYear(), first.getMonth() + 1, 0)].map(day => formatDate(day, 'yyyy-mm-dd'))
}

export interface PeriodParams { 'params[beginTime]'?: string, 'params[endTime]'?: string }

/** The days under the names that most lists know them by. */
export const periodParams = ({ beginTime, endTime }: ReturnType<typeof periodDays>): PeriodParams =>
  ({ 'params[beginTime]': beginTime, 'params[endTime]': endTime })
