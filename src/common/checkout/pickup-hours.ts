/*
 * Turns a counter's business hours into the full hours at which an order can be collected today
 * and tomorrow. `pickupDays` builds the list for a given moment, `firstHour` takes its earliest
 * entry, and `isOffered` tells whether a choice is in it. Nothing is kept between calls, so a list
 * is only as current as the `now` it was built with.
 */
import { clockText } from '@/common/utils/clock'
import { daysAfter, formatDate } from '@/common/utils/date'

export interface PickupDay {
  /** "2026-05-20" */
  date: string
  isToday: boolean
  weekday: number
  /** Full hours: "09:00". */
  hours: string[]
}

export interface PickupTime { date: string, hour: string }

const hourOf = (time?: string) => {
  const hour = /^\s*(\d{1,2})/.exec(time ?? '')?.[1]
  return hour === undefined ? Number.NaN : Number(hour)
}

function hoursBetween(first: number, last: number) {
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, i) => clockText((first + i) * 60))
}

/** The hours of today and tomorrow at which an order can be collected, by the counter's business hours: "09:00-21:00". */
export function pickupDays(businessHours: string | undefined, now: Date): PickupDay[] {
  const [opens, closes] = (businessHours ?? '').split('-').map(hourOf)
  // A missing or unreadable hour is NaN and fails these comparisons, so the negated test catches
  // it too.
  if (!(opens >= 0 && closes >= opens))
    return []
  const last = Math.min(closes, 23) // open until midnight
  const present = now.getHours()
  // The hour in progress is not offered: with "09:00-21:00" at 14:20 the list runs from 15:00 to
  // 21:00. From 21:00 on it is empty, and today is dropped below.
  const today = present < opens ? hoursBetween(opens, last) : present < closes ? hoursBetween(present + 1, last) : []
  return [today, hoursBetween(opens, last)].map((hours, daysAhead) => {
    const day = daysAfter(now, daysAhead)
    return { date: formatDate(day, 'yyyy-mm-dd'), isToday: !daysAhead, weekday: day.getDay(), hours }
  }).filter(({ hours }) => hours.length)
}

export const isOffered = (days: PickupDay[], { date, hour }: PickupTime) => days.some(day => day.date === date && day.hours.includes(hour))

export function firstHour([day]: PickupDay[]): PickupTime | undefined {
  return day && { date: day.date, hour: day.hours[0] }
}

/** 1500 → "1.5km", 850 → "850.00m" */
export const distanceText = (metres: number | string) =>
  Number(metres) > 1000 ? `${(Number(metres) / 1000).toFixed(1)}km` : `${Number(metres || 0).toFixed(2)}m`
