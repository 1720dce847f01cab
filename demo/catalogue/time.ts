export const minuteMs = 60_000
export const hourMs = 60 * minuteMs
export const dayMs = 24 * hourMs

/** "2026-05-20 13:14:00", in local time. */
export const dateTime = (time: number | Date) => new Date(time).toLocaleString('sv-SE')

/** "2026-05-20 13:14:00" of a moment so many hours from now. */
export const hoursFromNow = (hours: number) => dateTime(Date.now() + hours * hourMs)

export function endOfToday() {
  const day = new Date()
  return day.setHours(23, 59, 59, 0)
}
