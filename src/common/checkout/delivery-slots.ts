import { clockText, minuteOfDay } from '@/common/utils/clock'
import { isCode } from '@/common/utils/code'
import { daysAfter, formatDate } from '@/common/utils/date'
import { parseJson } from '@/common/utils/json'

const weekdays = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const

/** When and for how much a store's couriers deliver. Hours are texts like "09:00-12:00,14:00-18:00". */
export type DeliveryConfig = { [Day in `${typeof weekdays[number]}TimeSlots`]?: string } & {
  /** Days after today that can be chosen. */
  daysInAdvance?: number
  /** Minutes that the quickest delivery takes. */
  lagTime?: number
  /** 1: hours that have begun can be chosen, and so can "as soon as possible". */
  deliveryType?: number
  /** Least amount that is delivered at all. */
  orderStartPrice?: number
  /** From this amount on the fee is reduced by … */
  fullDiscountPrice?: number
  /** … so much. */
  deliveryDeratePrice?: number
}

export interface DeliveryDay {
  /** "2026-05-20" */
  date: string
  /** 0 is today. */
  daysAhead: number
  weekday: number
  /** Spans like "09:00-12:00". A single time, "10:30", is the soonest possible one. */
  entries: string[]
}

export interface DeliverySlot { date: string, entry: string }

export const readConfig = (fig?: string) => parseJson<DeliveryConfig>(fig)

export const isSoonest = (entry: string) => !entry.includes('-')

const minutesOf = (time: string) => {
  const [hours, minutes] = time.split(':').map(Number)
  return hours * 60 + minutes
}

/** The spans of today that can still be kept from the given minute of the day on. */
function entriesLeft(spans: string[], from: number, takesBegun: boolean) {
  return spans.flatMap((span) => {
    const [start, end] = span.split('-').map(minutesOf)
    if (from <= start)
      return span
    return takesBegun && from <= end ? [clockText(from), span] : []
  })
}

/** The days and hours that a store's couriers offer at this moment. */
export function deliveryDays(config: DeliveryConfig = {}, now: Date): DeliveryDay[] {
  const soonest = minuteOfDay(now) + (Number(config.lagTime) || 0)
  return Array.from({ length: 1 + (Number(config.daysInAdvance) || 0) }, (_, daysAhead) => {
    const day = daysAfter(now, daysAhead)
    const spans = (config[`${weekdays[day.getDay()]}TimeSlots`] ?? '').split(',').map(span => span.trim()).filter(span => /^\d+:\d+-\d+:\d+$/.test(span))
    return {
      date: formatDate(day, 'yyyy-mm-dd'),
      daysAhead,
      weekday: day.getDay(),
      entries: daysAhead ? spans : entriesLeft(spans, soonest, isCode(config.deliveryType, 1)),
    }
  }).filter(({ entries }) => entries.length)
}

/** A choice as it can be kept now: "as soon as possible" moves on with the clock. Nothing when it has passed. */
export function keepSlot(days: DeliveryDay[], { date, entry }: DeliverySlot): DeliverySlot | undefined {
  const entries = days.find(day => day.date === date)?.entries ?? []
  const kept = entries.find(offered => offered === entry || (isSoonest(offered) && isSoonest(entry)))
  return kept === undefined ? undefined : { date, entry: kept }
}

/** The slot that is taken when nobody chooses. */
export function firstSlot([day]: DeliveryDay[]): DeliverySlot | undefined {
  return day && { date: day.date, entry: day.entries[0] }
}
