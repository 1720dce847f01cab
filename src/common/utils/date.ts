type DateLike = Date | number | string | null | undefined

/** Reads a date as the server and the pickers write it. A date without a time is a local day. */
export function parseDate(date: DateLike): Date {
  if (date instanceof Date)
    return date
  if (!date)
    return new Date()
  if (!Number.isNaN(Number(date))) {
    const seconds = String(date).length === 10
    return new Date(Number(date) * (seconds ? 1000 : 1))
  }
  const text = String(date)
  const [, year, month, day = '1'] = /^(\d{4})-(\d{1,2})(?:-(\d{1,2}))?$/.exec(text) ?? []
  if (year)
    return new Date(Number(year), Number(month) - 1, Number(day))
  const parsed = new Date(text)
  return Number.isNaN(parsed.getTime()) || /^\d{4}-\d{1,2}-\d{1,2} /.test(text) ? new Date(text.replace(/-/g, '/')) : parsed
}

const runs = /y+|m+|d+|h+|M+|s+/g

/** Writes a date by a pattern of y, m, d, h, M and s: "yyyy-mm-dd hh:MM:ss". Of each letter the first run counts. Nothing for an absent date. */
export function formatDate(date: DateLike, pattern = 'yyyy/mm/dd') {
  if (!date)
    return ''
  const moment = parseDate(date)
  const parts: Record<string, number> = {
    y: moment.getFullYear(),
    m: moment.getMonth() + 1,
    d: moment.getDate(),
    h: moment.getHours(),
    M: moment.getMinutes(),
    s: moment.getSeconds(),
  }
  const written = new Set<string>()
  return pattern.replace(runs, (run) => {
    const letter = run[0]
    if (written.has(letter))
      return run
    written.add(letter)
    return String(parts[letter]).padStart(run.length, '0')
  })
}

/** Reads what `formatDate` wrote by this pattern. Any other date is read as the server writes it. */
export function parseDateBy(pattern: string, text: string) {
  const found = new RegExp(`^${pattern.replace(runs, run => run[0] === 'y' ? '(\\d{4})' : '(\\d{1,2})')}`).exec(text)
  if (!found)
    return parseDate(text)
  const parts: Record<string, number> = { y: 2020, m: 1, d: 1, h: 0, M: 0, s: 0 }
  pattern.match(runs)?.forEach((run, i) => parts[run[0]] = Number(found[i + 1]))
  return new Date(parts.y, parts.m - 1, parts.d, parts.h, parts.M, parts.s)
}

/** The start of the day so many calendar days later, or earlier when negative. */
export const daysAfter = (day: Date, days: number) => new Date(day.getFullYear(), day.getMonth(), day.getDate() + days)

/** A moment of a record, to the second. */
export const timeText = (time?: DateLike, pattern = 'yyyy-mm-dd hh:MM:ss') => formatDate(time, pattern)
