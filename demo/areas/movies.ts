/*
 * Leads through the purchase of a cinema ticket: city, region, film, cinema, show, preview and
 * payment. The handlers mostly turn request fields into calls on the cinema, film, show and ticket
 * modules and wrap the results in the shapes the app expects. Lists are filtered first and paged
 * last by `pageOf`, which makes the page as long as the list when no size is sent.
 */
import type { MovieRegion } from '../../src/common/api/movies'
import type { Service } from '../decoration/services'
import type { DemoRequest, Routes } from '../routes'
import { toPage } from '../decoration/links'
import { cinemaAsked, cinemasIn, citiesAround, seenFrom } from '../movies/cinemas'
import { filmsToCome, hotFilms } from '../movies/films'
import { daysOf, programmeOf } from '../movies/shows'
import { buyTickets, previewOf, scheduleOf } from '../movies/tickets'
import { paged, Refusal } from '../routes'

/** The ticket service has paging keys of its own, and gives everything to whoever sends none. */
const pageOf = <Row>(rows: Row[], { page, page_size: size }: DemoRequest['data']) => paged(rows, { pageNum: page, pageSize: size ?? rows.length })

/** Cinema tickets, from the city to the seat. */
export const routes: Routes = {
  'POST customer/jinquan/film/city': ({ data }) => ({ data: citiesAround({ lat: Number(data.latitude), lng: Number(data.longitude) }) }),
  'POST customer/jinquan/film/region': ({ data }) => {
    // Repeats are kept here because they are the count: ['A', 'B', 'A'] becomes A with 2 cinemas
    // and B with 1.
    const names = cinemasIn(data.ci).map(({ regionName }) => regionName)
    return { data: [...new Set(names)].map(regionName => ({ regionName, num: names.filter(name => name === regionName).length } satisfies MovieRegion)) }
  },
  'POST customer/jinquan/film/hot': ({ data }) => ({ data: pageOf(hotFilms.filter(({ name }) => name.includes(data.keywords ?? '')), data).rows }),
  'POST customer/jinquan/film/coming': ({ data }) => ({ data: pageOf(filmsToCome(), data).rows }),
  'POST customer/jinquan/film/cinema/list': ({ data }) => {
    // An absent region is replaced by the cinema's own and so matches. Distances depend on the
    // position in the request, so they are added before sorting, and sorting comes before paging
    // to put the nearest cinemas on the first page.
    const found = cinemasIn(data.ci)
      .filter(({ regionName, cinemaName }) => regionName === (data.regionName ?? regionName) && cinemaName.includes(data.keywords ?? ''))
      .map(cinema => seenFrom(data, cinema))
      .sort((a, b) => Number(a.distancekm) - Number(b.distancekm))
    const { rows, total } = pageOf(found, data)
    return { data: { code: 200, data: rows, total } }
  },
  'POST customer/jinquan/film/show/date': ({ data }) => {
    const film = hotFilms.find(({ id }) => String(id) === data.filmId)
    // The dates are those of the first cinema in the city. An unknown film gives an empty list.
    return { data: film ? daysOf(cinemasIn(data.ci)[0], film).map(([{ date }]) => date) : [] }
  },
  'POST customer/jinquan/film/cinema/detail': ({ data }) => ({ data: seenFrom(data, cinemaAsked(data.cinemaId)) }),
  'POST customer/jinquan/film/cinema/films': ({ data }) => {
    const cinema = cinemaAsked(data.cinemaId)
    // Both ids must belong to the same cinema; a mismatch is refused as if the cinema did not
    // exist.
    if (cinema.standardId !== data.standardId)
      throw new Refusal('影院不存在')
    return { data: programmeOf(cinema) }
  },
  'POST customer/jinquan/film/schedule/detail': ({ world, data }) => ({ data: scheduleOf(world, data.showId) }),
  'POST customer/api/film/pay/previewOrder': ({ world, data }) => ({ data: previewOf(world, data) }),
  'POST customer/api/film/pay/create/buyFilm': buyTickets,
}

export const services: Service[] = [{ group: 'local', text: '电影票', icon: 'movie-line', link: toPage('/pages/tools/movie/list') }]
