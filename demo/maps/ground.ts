/** Metres on the flat ground around the town, to the east and to the south. */
export interface Spot { x: number, y: number }
export interface Point { lat: number, lng: number }

const centre: Point = { lat: 28.08452, lng: 112.9127 }
const metresPerDegree = 111_320
const shrink = Math.cos(centre.lat * Math.PI / 180)

export function toSpot({ lat, lng }: Point): Spot {
  return {
    x: (lng - centre.lng) * metresPerDegree * shrink,
    y: (centre.lat - lat) * metresPerDegree,
  }
}

export function toPoint({ x, y }: Spot): Point {
  return {
    lat: centre.lat - y / metresPerDegree,
    lng: centre.lng + x / metresPerDegree / shrink,
  }
}

export const distance = (one: Spot, other: Spot) => Math.hypot(one.x - other.x, one.y - other.y)

/** The town repeats after this many metres, so that there is one wherever a shopper looks. */
export const period = 4000

/** The copy of a spot of the town that lies nearest to another spot. */
export function nearestCopy(spot: Spot, { x, y }: Spot): Spot {
  return {
    x: spot.x + Math.round((x - spot.x) / period) * period,
    y: spot.y + Math.round((y - spot.y) / period) * period,
  }
}

const wave = (along: number, shift: number) => Math.sin(along / period * 2 * Math.PI + shift)

/** The town is planned with straight streets, and grown with bends. */
export function bend({ x, y }: Spot): Spot {
  return {
    x: x + 70 * wave(y, 0.6) + 18 * wave(2 * y, 2),
    y: y + 60 * wave(x, 1.9) + 14 * wave(2 * x, 0.3),
  }
}
