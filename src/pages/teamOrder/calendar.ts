import { formatDate, parseDate } from '@/common/utils/date'

export interface CalendarDay {
  /** "07". */
  text: string
  /** "2026-05-07". */
  date: string
  /** It is today. */
  now: boolean
}

/** Days as "yyyy-mm-dd", both included. Without an `end` it waits for its second tap. */
export interface DayRange { start: string, end?: string }

/** The month so many months from another, as "yyyy-mm". */
export function monthAfter(month: string, months: number) {
  const first = parseDate(month)
  return formatDate(new Date(first.getFullYear(), first.getMonth() + months), 'yyyy-mm')
}

/** The cells of a month ("yyyy-mm") in weeks that start on Monday: blank ones before its first day. */
export function monthCells(month: string, now: Date): (CalendarDay | undefined)[] {
  const first = parseDate(month)
  const today = formatDate(now, 'yyyy-mm-dd')
  const days = Array.from({ length: new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate() }, (_, index) => {
    const text = String(index + 1).padStart(2, '0')
    return { text, date: `${month}-${text}`, now: `${month}-${text}` === today }
  })
  return [...Array.from<undefined>({ length: (first.getDay() + 6) % 7 }), ...days]
}

/** A tap ends a range that has only its start, unless it lies before that; any other tap starts a new one. */
export const selectDay = (range: DayRange | undefined, date: string): DayRange =>
  range && !range.end && date >= range.start ? { start: range.start, end: date } : { start: date }

export const isInRange = (range: DayRange | undefined, date: string) => !!range && date >= range.start && date <= (range.end ?? range.start)
