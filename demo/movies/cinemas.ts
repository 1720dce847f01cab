/*
 * Works out the cinemas of a city from the city's id, name and location, and finds one of them
 * again by its own id. No list is stored: the same city gives the same cinemas on every call,
 * which is what lets a cinema's id be resolved by building its city's list and searching it. An
 * unknown city or cinema ends in a Refusal. Each cinema carries a point, which is exchanged for a
 * distance before it is shown to a shopper.
 */
import type { Cinema as ApiCinema, getMovieCityByLocation, MovieCity } from '../../src/common/api/movies'
import type { Point } from '../maps/ground'
import type { DataOf } from '../records'
import { pinyinInitial } from '../../src/common/utils/map/pinyin'
import { cities, nearestCity } from '../maps/cities'
import { distance, toSpot } from '../maps/ground'
import { Refusal } from '../routes'

const asMovieCity = ({ id, fullname }: typeof cities[number]) => ({
  cityId: id,
  cityName: fullname.replace(/市$/, ''),
  cityPinyin: pinyinInitial(fullname).toLowerCase(),
} satisfies MovieCity)

export function citiesAround(point: Point) {
  // Letters without a city are dropped. A city whose initial is not a capital from A to Z would be
  // in no group at all.
  const option = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ']
    .map(name => ({ name, child: cities.filter(({ fullname }) => pinyinInitial(fullname) === name).map(asMovieCity) }))
    .filter(({ child }) => child.length)
  return { current: asMovieCity(nearestCity(point)), option } satisfies DataOf<typeof getMovieCityByLocation>
}

const chains = ['星河国际影城', '橙光影院', '白鹭影城', '拾光电影院']
const places = ['万象里', '滨江天地', '大学城', '中央广场', '高铁新城', '老街口']
const homeRegions = ['岳麓区', '天心区', '雨花区', '芙蓉区', '开福区', '望城区']
const otherRegions = ['城东区', '城西区', '高新区']

/** A cinema's id is its city's, and two digits. */
export function cinemasIn(cityId: unknown) {
  const city = cities.find(({ id }) => id === String(cityId))
  if (!city)
    throw new Refusal('请先选择城市')
  // Four chains in each region make 24 cinemas in the home city and 12 in any other.
  const regions = city.fullname === '长沙市' ? homeRegions : otherRegions
  return regions.flatMap((regionName, r) => chains.map((chain, c) => {
    // Numbers run from 1 without gaps: the second region (r = 1) and third chain (c = 2) give 1 *
    // 4 + 2 + 1 = 7, so the id ends in 07 and the price is 29.9 + 3 * 3 = 38.9. There must be no
    // more than 99, as cinemaAsked cuts exactly two digits off.
    const number = r * chains.length + c + 1
    const cinemaId = `${city.id}${String(number).padStart(2, '0')}`
    const place = places[(r + c) % places.length]
    return {
      id: Number(cinemaId),
      cinemaId,
      standardId: `S${cinemaId}`,
      cinemaName: `${chain}（${place}店）`,
      cinemaAddress: `${regionName}迎宾路${number * 18}号${place}${3 + c}楼`,
      regionName,
      price: 29.9 + number % 4 * 3,
      point: { lat: city.location.lat - 0.14 + number * 0.007, lng: city.location.lng - 0.03 + c * 0.012 },
    } satisfies ApiCinema & { regionName: string, point: Point }
  }))
}

export type Cinema = ReturnType<typeof cinemasIn>[number]

export function cinemaAsked(cinemaId: unknown) {
  const cityId = String(cinemaId).slice(0, -2)
  // The city is checked first, because cinemasIn would refuse an unknown one with a request to
  // choose a city, not with the message about a cinema.
  const cinema = cities.some(({ id }) => id === cityId) && cinemasIn(cityId).find(cinema => cinema.cinemaId === String(cinemaId))
  if (!cinema)
    throw new Refusal('影院不存在')
  return cinema
}

/** A cinema with its distance, where the request names a point. */
export function seenFrom({ lat, lng }: Record<string, unknown>, { point, ...cinema }: Cinema) {
  // Without a point in the request this comes to NaN, which the next line replaces by null.
  const metres = distance(toSpot(point), toSpot({ lat: Number(lat), lng: Number(lng) }))
  // Rounds to a tenth of a kilometre: 1260 m become 13 tenths, so 1.3.
  return { ...cinema, distancekm: lat && lng ? Math.round(metres / 100) / 10 : null }
}
