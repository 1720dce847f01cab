import type { PickupDay, PickupTime } from '@/common/checkout'
import { $t, phrase } from '@/common/messages'

/** "今天(周六)" */
export const pickupDayName = ({ isToday, weekday }: PickupDay) =>
  phrase($t(isToday ? 'nearby.今天' : 'nearby.明日'), `(${$t(`nearby.周${'日一二三四五六'[weekday]}`)})`)

/** Empty while no time of these days is chosen. */
export function pickupTimeText(days: PickupDay[], time?: PickupTime) {
  const day = days.find(({ date }) => date === time?.date)
  return day && time ? `${pickupDayName(day)} ${time.hour}` : ''
}
