export const minutesPerDay = 1440

export const minuteOfDay = (moment: Date) => moment.getHours() * 60 + moment.getMinutes()

/** "09:30" as minutes of the day; NaN for what is no time. */
export function minutesOf(time?: string | null) {
  const [, hour, minute] = /^(\d{1,2}):(\d{2})/.exec(time ?? '') ?? []
  return Number(hour) * 60 + Number(minute)
}

/** 570 → "09:30" */
export const clockText = (minutes: number) => [Math.floor(minutes / 60), minutes % 60].map(part => String(part).padStart(2, '0')).join(':')
