/*
 * Plays a map provider for the shop: it hands out a key, then answers geocoding, place search,
 * coordinate and district requests from local data. `service` wraps the provider's routes, so a
 * handler runs only when the request carries that same key.
 */
import type { Handler, Routes } from '../routes'
import { cities } from '../maps/cities'
import { locate, namesAt, placesAround } from '../maps/search'
import { guest } from '../routes'

const key = 'demo-map-key'

function readPoint(text: string) {
  const [lat, lng] = text.split(',').map(Number)
  return { lat, lng }
}

/** A map provider knows its customers by their key, and names success with status 0. */
function service(answer: Handler) {
  return guest(request =>
    request.data.key === key ? { status: 0, message: 'Success', ...answer(request) } : { status: 311, message: 'key格式错误' })
}

/** The shop's map provider, played by the demo tenant. */
export const routes: Routes = {
  'GET system/api/basics/keyMap': guest(() => ({ data: { keyType: '1', key: [key] } })),

  'GET demo/maps/ws/geocoder/v1': service(({ data: { address, location } }) => address
    ? { result: { title: address, location: locate(address) } }
    : { result: { location: readPoint(location), address_component: namesAt(readPoint(location)) } }),

  'GET demo/maps/ws/place/v1/search': service(({ data: { boundary, keyword, page_size } }) => {
    // The greedy match keeps all but the last number within the brackets, the radius:
    // 'x(28.2,112.9,1000)' gives '28.2,112.9'.
    const data = placesAround(readPoint(/\((.*),\d+\)/.exec(boundary)![1]), keyword)
    // `count` is the number found before the cut to one page.
    return { count: data.length, data: data.slice(0, page_size) }
  }),

  'GET demo/maps/ws/place/v1/suggestion': service(({ data: { location = '', keyword, page_index = 1, page_size = 10 } }) => {
    const data = placesAround(location ? readPoint(location) : locate(''), keyword)
    // Pages start at 1: page 2 of size 10 takes the rows from 10 up to 20. The arithmetic also
    // turns numbers sent as text into numbers.
    return { count: data.length, data: data.slice((page_index - 1) * page_size, page_index * page_size) }
  }),

  'GET demo/maps/ws/coord/v1/translate': service(({ data: { locations } }) => ({ locations: [readPoint(locations)] })),

  'GET demo/maps/ws/district/v1/list': service(() => {
    // The set drops repeats and keeps first appearances in order, which decides the ids.
    const provinces = [...new Set(cities.map(({ province }) => province))]
    return { result: [provinces.map((fullname, i) => ({ id: String(i + 1), fullname })), cities] }
  }),
}
