import { splitTimeLeft } from '@/common/utils/time-left'

const dayMs = 86_400_000

/** The last moment of the shopper's day. */
export const endOfDay = (now: number) => new Date(now).setHours(0, 0, 0, 0) + dayMs - 1

/** Hours, minutes and seconds until the shopper's day ends, and its sales with it. */
export function leftToday(now: number) {
  const { hours, minutes, seconds } = splitTimeLeft(endOfDay(now) - now)
  return [hours, minutes, seconds]
}
