import type { CityGroup, Fix, MapPlace, MapPoint, NearbyQuery, PlaceNames, SuggestionQuery } from './types'
import { getLocale } from '@/common/messages'
import { settings } from '@/common/settings'
import { failed, getJson } from './request'
import { noNames } from './types'

const languages: Record<string, string> = { zh_CN: 'zh-CN', zh_HK: 'zh-HK', en_US: 'en' }

export async function googleRequest<Result>(path: string, data: object) {
  const url = `${settings.googleMapApi}${path}`
  const locale = getLocale()
  const { results } = await getJson<{ results?: Result[] }>(url, { key: settings.googleMapKey, ...data, language: languages[locale] ?? locale })
  if (!results)
    throw failed(url, 'no results')
  return results
}

const joined = (latitude: number, longitude: number) => `${latitude},${longitude}`

interface Result {
  name: string
  vicinity?: string
  formatted_address?: string
  geometry: { location: MapPoint }
}

function toPlace(result: Result): MapPlace {
  return {
    ...result,
    title: result.name,
    address: '',
    vicinity: result.vicinity ?? result.formatted_address ?? '',
    formatted_address: result.formatted_address ?? '',
    location: result.geometry.location,
  }
}

export async function geocode(address: string) {
  const [found] = await googleRequest<Result>('/maps/api/geocode/json', { address })
  if (!found)
    throw failed('geocode', 'no such address')
  const { lng, lat } = found.geometry.location
  return { longitude: lng, latitude: lat }
}

interface AddressPart { long_name?: string, types?: string[] }

/** The parts of an address go from its house number to its country; their types tell which is the city. */
function namesIn(parts: AddressPart[]): PlaceNames {
  const typed = (...types: string[]) => types.map(type => parts.find(part => part.types?.includes(type))?.long_name).find(Boolean) ?? ''
  if (parts.some(part => part.types?.length)) {
    return {
      district: typed('administrative_area_level_3', 'sublocality_level_1', 'sublocality'),
      city: typed('locality', 'postal_town', 'administrative_area_level_2', 'administrative_area_level_1'),
      province: typed('administrative_area_level_1'),
    }
  }
  const [district = '', city = district, province = ''] = parts.map(part => part.long_name)
  return { district, city, province }
}

/** The names of a point. A place without names serves as well while Google cannot be reached. */
export async function namesOf(latitude: number, longitude: number): Promise<PlaceNames> {
  const found = await googleRequest<{ address_components: AddressPart[] }>('/maps/api/geocode/json', { latlng: joined(latitude, longitude) })
    .catch(() => undefined)
  if (!found)
    return noNames
  if (!found.length)
    throw failed('geocode', 'nothing there')
  return namesIn(found[0].address_components)
}

export async function searchNearby({ latitude, longitude, keyword }: NearbyQuery) {
  const results = await googleRequest<Result>('/maps/api/place/nearbysearch/json', { location: joined(latitude, longitude), radius: 1500, keyword })
  return results.map(toPlace)
}

export async function searchSuggestion({ latitude, longitude, keyword }: SuggestionQuery) {
  const results = await googleRequest<Result>('/maps/api/place/textsearch/json', { query: keyword, location: latitude && joined(latitude, longitude!) })
  return results.map(toPlace)
}

/** Google takes a phone's coordinates as they are. */
export const translateFix = async (fix: Fix) => fix

/** Google has no list of cities. */
export const googleCityList = async (): Promise<CityGroup[]> => []
