/*
 * Turns questions about addresses, points and cities into calls to the Tencent map service and
 * reshapes the answers into the shared map types. The operations all go through `tencentRequest`,
 * which adds the current key and repeats a call when the service refuses it for pace or for a
 * spent key. The list of keys and the position in it are shared by all requests, so a key replaced
 * for one is replaced for the others.
 */
import type { City, CityGroup, Fix, MapPlace, MapPoint, NearbyQuery, PlaceNames, SuggestionQuery } from './types'
import { settings } from '@/common/settings'
import { wait } from '@/common/utils/wait'
import { failed, getJson } from './request'

const tooFast = 120
const keySpent = 121
const tooFastPausesMs = [300, 600, 1200]

let keys: string[] = []
let keyIndex = 0

export const tencentKey = () => keys[keyIndex] ?? ''

export function setTencentKeys(given: string[]) {
  keys = given
  keyIndex = 0
}

/** Whether another key can be tried in place of a spent one, which some other request may have replaced already. */
function replaceKey(spent: string) {
  // Two requests may fail on key 0 together: the first moves the index to 1, the second finds its
  // key no longer current and retries with key 1 instead of skipping it.
  if (spent !== tencentKey())
    return true
  if (keyIndex >= keys.length - 1)
    return false
  keyIndex++
  return true
}

interface Envelope { status: number }

export async function tencentRequest<Body>(path: string, data: object): Promise<Body> {
  const url = `${settings.tencentMapApi}${path}`
  // A copy for each request, because `shift` below empties it; the fourth answer of `tooFast` is
  // thrown as a failure.
  const retryDelaysMs = [...tooFastPausesMs]
  while (true) {
    // Read anew in each round, and kept so that `replaceKey` learns which key this call was sent
    // with.
    const key = tencentKey()
    const response = await getJson<Envelope & Body>(url, { ...data, key })
    if (response.status === 0)
      return response
    if (response.status === tooFast && retryDelaysMs.length)
      await wait(retryDelaysMs.shift()!)
    else if (response.status !== keySpent || !replaceKey(key))
      throw failed(url, response)
  }
}

const joined = (latitude: number, longitude: number) => `${latitude},${longitude}`

interface Row { id: string, title: string, address: string, location: MapPoint }

function toPlace(row: Row): MapPlace {
  return {
    ...row,
    name: row.title,
    vicinity: row.address,
    formatted_address: '',
    geometry: { location: row.location },
  }
}

export async function geocode(address: string) {
  const { result } = await tencentRequest<{ result: { location: MapPoint } }>('/ws/geocoder/v1', { address })
  return { longitude: result.location.lng, latitude: result.location.lat }
}

interface AddressNames extends Partial<PlaceNames> {
  /** Outside China the levels have numbers, the widest first. */
  ad_level_1?: string
  ad_level_2?: string
  ad_level_3?: string
}

export async function namesOf(latitude: number, longitude: number): Promise<PlaceNames> {
  const { result } = await tencentRequest<{ result: { address_component: AddressNames } }>('/ws/geocoder/v1', { location: joined(latitude, longitude), get_poi: 1 })
  const { ad_level_1, ad_level_2, ad_level_3, ...names } = result.address_component
  // With `ad_level_1` present, level 3 becomes the district and level 2 the city; a level that is
  // absent becomes an empty text.
  const { district = '', city = '', province = '' } = ad_level_1 ? { district: ad_level_3, city: ad_level_2, province: ad_level_1 } : names
  return { district, city, province }
}

export async function searchNearby({ latitude, longitude, keyword }: NearbyQuery) {
  const { data } = await tencentRequest<{ data: Row[] }>('/ws/place/v1/search', { boundary: `nearby(${joined(latitude, longitude)},5000)`, page_size: 20, keyword })
  return data.map(toPlace)
}

export async function searchSuggestion({ latitude, longitude, keyword, page_index }: SuggestionQuery) {
  const { count, data } = await tencentRequest<{ count?: number, data: Row[] }>('/ws/place/v1/suggestion', {
    keyword,
    region: keyword,
    location: latitude && joined(latitude, longitude!),
    ...page_index && { page_index, page_size: 10 },
  })
  // A count of 0 or none gives an empty list without touching `data`, which may then be absent.
  return count ? data.map(toPlace) : []
}

export async function translateFix({ latitude, longitude }: Fix): Promise<Fix> {
  const { locations: [point] } = await tencentRequest<{ locations: MapPoint[] }>('/ws/coord/v1/translate', { type: 1, locations: joined(latitude, longitude) })
  return { latitude: point.lat, longitude: point.lng }
}

/** No Chinese syllable begins with I, U or V. */
const letters = [...'ABCDEFGHJKLMNOPQRSTWXYZ']

export async function tencentCityList(): Promise<CityGroup[]> {
  const { result: [, cities] } = await tencentRequest<{ result: City[][] }>('/ws/district/v1/list', {})
  const { pinyinInitial } = await import('./pinyin')
  // Groups are made before the cities are sorted in, so letters without cities stay; a city whose
  // initial has no group is left out.
  const groups = letters.map(letter => ({ letter, data: [] as City[] }))
  for (const city of cities)
    groups.find(({ letter }) => letter === pinyinInitial(city.fullname))?.data.push(city)
  return groups
}
