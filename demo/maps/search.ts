import type { Point, Spot } from './ground'
import type { Place } from './town'
import { cities, nearestCity } from './cities'
import { bend, distance, nearestCopy, toPoint, toSpot } from './ground'
import { avenues, places, roads } from './town'

const home = '长沙市'

/** Province, city and district at a point, as the provider names them. */
export function namesAt(point: Point) {
  const { province, fullname: city } = nearestCity(point)
  return { nation: '中国', province, city, district: city === home ? '岳麓区' : '市辖区' }
}

/** A place's house number follows from where it lies along the nearest street. */
function streetAddress({ x, y }: Spot) {
  const streets = [
    ...avenues.map(({ name, at }) => ({ name, off: Math.abs(x - at), along: y })),
    ...roads.map(({ name, at }) => ({ name, off: Math.abs(y - at), along: x })),
  ]
  const { name, along } = streets.reduce((best, next) => next.off < best.off ? next : best)
  return `${name}${Math.round((along + 2000) / 8) + 1}号`
}

function found(place: Place, near: Spot) {
  const spot = nearestCopy(bend(place), near)
  const location = toPoint(spot)
  const { province, city, district } = namesAt(location)
  return {
    id: place.id,
    title: place.title,
    category: place.kind,
    address: `${province === city ? '' : province}${city}${district}稻香镇${streetAddress(place)}`,
    location,
    _distance: Math.round(distance(spot, near)),
  }
}

/** The places around a point, the nearest first. A word may name a place, its kind or its street. */
export function placesAround(point: Point, word = '') {
  const near = toSpot(point)
  return places
    .map(place => found(place, near))
    .filter(({ title, category, address }) => [title, category, address].some(text => text.includes(word)))
    .sort((one, other) => one._distance - other._distance)
}

/** Where an address lies: at a place that it names, else at a spot of its own in its city. */
export function locate(address: string): Point {
  const centre = cities.find(({ fullname }) => address.includes(fullname) && fullname !== home)?.location ?? toPoint({ x: 0, y: 0 })
  const place = places.find(({ title }) => address.includes(title))
  if (place)
    return found(place, toSpot(centre)).location
  const sum = [...address].reduce((sum, character) => (sum * 31 + character.codePointAt(0)!) % 9973, 7)
  const { x, y } = toSpot(centre)
  return toPoint({ x: x + sum % 97 * 20 - 970, y: y + sum % 89 * 20 - 890 })
}
