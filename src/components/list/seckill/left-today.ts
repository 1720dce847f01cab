import { splitTimeLeft } from '@/common/utils/time-left'

const day = 86_400_000

/** Hours, minutes and seconds until the shopper's day ends, and its sales with it. */
export function leftToday(now: number) {
  const { hours, minutes, seconds } = splitTimeLeft(new Date(now).setHours(0, 0, 0, 0) + day - 1 - now)
  return [hours, minutes, seconds]
}
