import { cinemasIn, citiesAround } from '../../demo/movies/cinemas'
import { hotFilms } from '../../demo/movies/films'
import { seatsOf } from '../../demo/movies/halls'
import { daysOf } from '../../demo/movies/shows'

// Shows move on with the calendar: this is the first of a day that is still to come
const [cinema] = cinemasIn(citiesAround({ lat: 28.2, lng: 112.9 }).current.cityId)
const [{ show, slot, date }] = daysOf(cinema, hotFilms[0])[2]
const { seatId } = seatsOf(show.showId, slot.hall, show.price, new Set()).find(({ status }) => status === 'N')!
const film = `filmId=${show.filmId}&cinemaId=${show.cinemaId}&standardId=${show.standardId}&date=${date}`

export default {
  'pages/tools/movie/list': '',
  'pages/tools/movie/nearbyCity': '',
  'pages/tools/movie/search': '',
  'pages/tools/movie/movieTheaters': `id=${show.filmId}`,
  'pages/tools/movie/theaterDetail': film,
  'pages/tools/movie/pickSeat': `${film}&showId=${show.showId}`,
  'pages/systemPay/movie/pay': `showId=${show.showId}&seats=${encodeURIComponent(JSON.stringify([{ seatId }]))}`,
  'pages/tools/movie/order/list': '',
  'pages/systemPay/movie/orderDetails': '',
  'pages/tools/brandAggregation/nearbyStore': 'id=12',
  'pages/tools/brandAggregation/success': 'code=KFC',
  'pages/tools/brandAggregation/map': 'lat=28.1&lng=112.9',
  'pages/systemPay/brandAggregation/pay': 'orderNo=HB1003&name=CATERING_BRAND_PAY&moduleKey=KFC',
  'pages/systemPay/brandAggregation/orderDetails': 'id=HB1001&name=CATERING_BRAND_PAY',
}
