import type { CinemaFilm, MovieId } from '@/common/api/movies'
import { parseDate, timeText } from '@/common/utils/date'

const dayMs = 86_400_000

export const isSameId = (one?: MovieId, other?: MovieId) => String(one) === String(other)

/** "09:05"; nothing for a time that is missing. */
export const clockTime = (time?: string) => timeText(time, 'hh:MM')

/** "明天 6-3", "周五 6-7". */
export function dayLabel(date: string, now: number) {
  const day = parseDate(date)
  const daysLeft = (new Date(day).setHours(23, 59, 59, 999) - now) / dayMs
  const nearWord = Number.isInteger(daysLeft) ? undefined : ['今天', '明天', '后天'][Math.floor(daysLeft)]
  return `${nearWord ?? `周${'日一二三四五六'[day.getDay()]}`} ${day.getMonth() + 1}-${day.getDate()}`
}

/** Where a film and a day stand in a programme. For one that it lacks, the first stands in. */
export function placeInProgramme(programme: CinemaFilm[], { filmId, date }: { filmId?: MovieId, date?: string }) {
  const film = Math.max(0, programme.findIndex(({ id }) => isSameId(id, filmId)))
  return { film, day: Math.max(0, programme[film]?.date?.findIndex(day => String(day.date) === date) ?? 0) }
}

/** The shows of exactly this film and day. */
export function showsOfDay(programme: CinemaFilm[], { filmId, date }: { filmId?: MovieId, date?: string }) {
  return programme.find(({ id }) => isSameId(id, filmId))?.date?.find(day => String(day.date) === date)?.film ?? []
}
