import type { PickupDay } from '@/common/checkout'
import { clockText, minutesOf, minutesPerDay } from '@/common/utils/clock'
import { daysAfter, formatDate, parseDate } from '@/common/utils/date'

const slotMinutes = 20

const grid = Array.from({ length: minutesPerDay / slotMinutes }, (_, i) => i * slotMinutes)

/**
 * When an order can be collected at a store today and tomorrow, by the server's clock: every 20 minutes from the full
 * hour in which it opens until it closes, and never within the present hour. A day without a slot is left out.
 */
export function pickupSlotDays(
  { beginTime, endingTime }: { beginTime?: string | null, endingTime?: string | null },
  { today, tomorrow }: { today: string | Date, tomorrow?: string | null },
): PickupDay[] {
  const [begins, closes] = [beginTime || '00:00', endingTime || '23:59'].map(minutesOf)
  const opens = begins - begins % 60
  const slots = grid.filter(slot => closes <= begins ? slot >= opens || slot < closes : slot >= opens && slot < closes)
  const now = parseDate(today)
  const next = tomorrow ? parseDate(tomorrow) : daysAfter(now, 1)
  return [{ day: now, from: (now.getHours() + 1) * 60 }, { day: next, from: 0 }]
    .map(({ day, from }) => ({
      date: formatDate(day, 'yyyy-mm-dd'),
      isToday: day === now,
      weekday: day.getDay(),
      hours: slots.filter(slot => slot >= from).map(clockText),
    }))
    .filter(({ weekday, hours }) => weekday >= 0 && hours.length)
}
