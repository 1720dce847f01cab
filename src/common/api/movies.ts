import type { PayFields, PayResponse } from './pay'
import type { PageQuery } from '@/common/request'
import { successCodes } from '@/common/constants'
import { apiClient, jsonHeader, pageOf } from '@/common/request'

/** The ticket service writes its ids as numbers in one response and as texts in another. */
export type MovieId = number | string

export interface MovieCity {
  cityId: MovieId
  cityName: string
  cityPinyin?: string
  /** The point from which distances to cinemas are measured. */
  longitude?: number
  latitude?: number
}

interface MovieCityGroup { name: string, child?: MovieCity[] }
export interface MovieRegion { regionName: string, num: number }

export interface Film {
  id: MovieId
  pic?: string
  name: string
  grade?: number | string
  director?: string
  cast?: string
  /** Only of films that are still to come. */
  publishTime?: string
}

export interface Cinema {
  id: MovieId
  cinemaId: MovieId
  standardId: MovieId
  cinemaName: string
  cinemaAddress?: string
  distancekm?: number | string
  /** Price of its cheapest ticket. */
  price?: number | string
}

export interface FilmShow {
  id: MovieId
  showId: MovieId
  filmId: MovieId
  cinemaId: MovieId
  standardId: MovieId
  showTime?: string
  endTime?: string
  showVersionType?: string
  versionTypes?: string
  hallName?: string
  planType?: string
  price?: number | string
  /** Its tickets start at this price. */
  fastPrice?: number | string
}

interface FilmShowDay { date: string, film?: FilmShow[] }

/** A film in a cinema's programme. */
export interface CinemaFilm {
  id: MovieId
  pic?: string
  filmName: string
  /** Minutes. */
  duration?: number
  planType?: string
  filmTypes?: string
  date?: FilmShowDay[]
}

export interface CinemaSeat {
  seatId: MovieId
  /** Its label. An empty one marks a gap in the plan. */
  seatNo?: string
  rowNo?: number | string
  columnNo?: number | string
  /** "N" free, "LK" sold, "E" not for sale. */
  status: string
  /** 1 and 2: the left and the right half of a couple seat. */
  lovestatus?: number | string
  price?: number | string
}

export interface FilmSchedule extends Pick<FilmShow, 'hallName' | 'showTime' | 'endTime' | 'showVersionType' | 'versionTypes'> {
  seatData?: CinemaSeat[]
  filmName?: string
  showDate?: string
}

export interface FilmPreviewOrder extends Pick<FilmShow, 'showTime' | 'endTime' | 'showVersionType'> {
  pic?: string
  filmName?: string
  showDate?: string
  language?: string
  cinemaName?: string
  seatContents?: string[]
  /** How many tickets. */
  seats?: number
  originalPrice?: number
  /** Per ticket. */
  filmSeatPricesVo?: { fastPrice?: number, maxSpeedPrice?: number }
  fastPriceTotal?: number
  maxSpeedPriceTotal?: number
  /** The notice, as HTML. */
  content?: string
}

interface ChosenSeats { showId: MovieId, buySeats: { seatId: MovieId }[] }

/** How soon the tickets are issued: "1" fast, "2" faster, 0 while none is chosen. */
export type IssueSpeed = 0 | '1' | '2'

interface FilmOrderRequest extends ChosenSeats {
  /** 1: other seats will do, should these be gone. */
  acceptChangeseat: 0 | 1
  phoneNo: string
  model: IssueSpeed
  showTime: string
}

interface FilmQuery extends PageQuery { ci?: MovieId, longitude?: number, latitude?: number, keywords?: string }
interface CinemaQuery extends PageQuery { ci?: MovieId, lng?: number, lat?: number, regionName?: string, date?: string, keywords?: string }

/** The shop's server reads one pair of paging keys, the ticket service behind it another. */
const withServicePaging = (query: PageQuery) => ({ ...query, page: query.pageNum, page_size: query.pageSize })

export const getMovieCityByLocation = (point: { longitude: number, latitude: number }) =>
  apiClient.post<{ current?: MovieCity, option?: MovieCityGroup[] }>('customer/jinquan/film/city', { data: point })

export const getMovieRegions = (ci: MovieId) => apiClient.post<MovieRegion[]>('customer/jinquan/film/region', { data: { ci } })

const getFilms = async (path: string, query: FilmQuery) => pageOf<Film>(await apiClient.post<Film[]>(path, { data: withServicePaging(query) }))

export const getMovieHotFilms = (query: FilmQuery) => getFilms('customer/jinquan/film/hot', query)

export const getMovieComingFilms = (query: FilmQuery) => getFilms('customer/jinquan/film/coming', query)

/** The ticket service's own envelope stands inside the shop's, with a refusal of its own. */
export async function getMovieCinemaList(query: CinemaQuery) {
  const { data } = await apiClient.post<{ code: number, data?: Cinema[] } | null>('customer/jinquan/film/cinema/list', { data: withServicePaging(query) })
  if (data && !successCodes.includes(data.code))
    throw data
  return pageOf<Cinema>(data ?? {})
}

export const getMovieShowDates = (query: { filmId: MovieId, ci?: MovieId }) => apiClient.post<string[]>('customer/jinquan/film/show/date', { data: query })

export const getCinemaDetail = (query: { cinemaId?: MovieId, lat?: number, lng?: number }) =>
  apiClient.post<Pick<Cinema, 'cinemaName' | 'cinemaAddress' | 'distancekm'>>('customer/jinquan/film/cinema/detail', { data: query })

export const getCinemaFilms = (query: { cinemaId?: MovieId, standardId?: MovieId }) =>
  apiClient.post<CinemaFilm[]>('customer/jinquan/film/cinema/films', { data: query })

export const getMovieSchedule = (showId: MovieId) => apiClient.post<FilmSchedule>('customer/jinquan/film/schedule/detail', { data: { showId } })

export const previewMovieOrder = (seats: ChosenSeats) =>
  apiClient.post<FilmPreviewOrder>('/customer/api/film/pay/previewOrder', { data: seats, header: jsonHeader })

export const buyMovieTicket = (pay: PayFields, order: FilmOrderRequest) =>
  apiClient.post<unknown, PayResponse>('/customer/api/film/pay/create/buyFilm', {
    data: { ...pay, filmOrderRequest: JSON.stringify(order) },
    header: jsonHeader,
  })
