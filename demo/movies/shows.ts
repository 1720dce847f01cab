/*
 * Works out the shows of a film in a cinema from one daily timetable. Nothing is stored: each call
 * builds the shows anew and leaves out those that have begun. One day's shows are gathered into
 * six days, and these into a cinema's programme. The way back, from a show's id to the show,
 * searches the same six days, so a show that has begun can't be found any more.
 */
import type { CinemaFilm, FilmShow } from '../../src/common/api/movies'
import type { Cinema } from './cinemas'
import type { Film } from './films'
import type { Hall } from './halls'
import { roundMoney } from '../catalogue/money'
import { dateTime, hoursFromNow } from '../catalogue/time'
import { Refusal } from '../routes'
import { cinemaAsked } from './cinemas'
import { hotFilms } from './films'
import { halls } from './halls'

interface Slot { start: string, hall: Hall, isCancelled?: boolean }

const slots: Slot[] = [
  { start: '09:05', hall: halls.laser },
  { start: '13:20', hall: halls.small },
  { start: '16:10', hall: halls.giant },
  { start: '19:30', hall: halls.laser },
  { start: '21:45', hall: halls.small },
]

/** The last film of the list has two late shows, for which no ticket can be had. */
const lateSlots: Slot[] = [{ start: '23:00', hall: halls.preview }, { start: '23:20', hall: halls.laser, isCancelled: true }]

function showsOn(date: string, cinema: Cinema, film: Film) {
  return [...slots, ...film === hotFilms.at(-1) ? lateSlots : []].flatMap((slot, number) => {
    // Films start 0 to 30 minutes after the slot's time, by their id: 501 leaves a remainder of 1,
    // so 09:05 becomes 09:15. The text has no time zone, so it is read as local time.
    const start = new Date(`${date}T${slot.start}`).getTime() + film.id % 4 * 10 * 60_000
    // The number is the slot's place in the timetable, counted before past shows are dropped, so
    // an id stays the same all day. The dashes are taken out of the date to leave the id's parts
    // easy to split.
    const showId = `${cinema.cinemaId}-${film.id}-${date.replaceAll('-', '')}-${number + 1}`
    // A cinema at 32.9 with a surcharge of 5 gives a fast price of 37.9 and a full price of 43.9.
    const fastPrice = roundMoney(cinema.price + slot.hall.surcharge)
    const show = {
      id: showId,
      showId,
      filmId: film.id,
      cinemaId: cinema.cinemaId,
      standardId: cinema.standardId,
      showTime: dateTime(start),
      endTime: dateTime(start + film.duration * 60_000),
      showVersionType: '国语',
      versionTypes: film.planType,
      planType: film.planType,
      hallName: slot.hall.name,
      fastPrice,
      price: roundMoney(fastPrice + 6),
    } satisfies FilmShow
    return start > Date.now() ? [{ show, slot, date, cinema, film }] : []
  })
}

/** The days of the coming week on which a show is still to begin. */
export function daysOf(cinema: Cinema, film: Film) {
  // Days without a show left are dropped, today among them once its last show has begun.
  // programmeOf needs this, as it reads the date from the first show of each day.
  return Array.from({ length: 6 }, (_, day) => showsOn(hoursFromNow(24 * day).slice(0, 10), cinema, film)).filter(shows => shows.length)
}

export function programmeOf(cinema: Cinema) {
  return hotFilms.map((film) => {
    const { id, pic, name, duration, planType, filmTypes } = film
    const date = daysOf(cinema, film).map(shows => ({ date: shows[0].date, film: shows.map(({ show }) => show) }))
    return { id, pic, filmName: name, duration, planType, filmTypes, date } satisfies CinemaFilm
  })
}

export function showAsked(showId: unknown) {
  const [cinemaId, filmId] = String(showId).split('-')
  const film = hotFilms.find(({ id }) => String(id) === filmId)
  // The cinema is looked up only for a known film, and may be refused there with a message of its
  // own. The whole id is then compared, so a wrong date or slot number finds nothing.
  const found = film && daysOf(cinemaAsked(cinemaId), film).flat().find(({ show }) => show.showId === showId)
  if (!found)
    throw new Refusal('场次不存在或已开场')
  // A cancelled show is still listed in the programme; it is turned away only here, when someone
  // opens it.
  if (found.slot.isCancelled)
    throw new Refusal('该场次已停售')
  return found
}
