import type { CityGroup, Fix, MapProvider, NearbyQuery, SuggestionQuery, UserGeolocation } from './types'
import { getMapKeys } from '@/common/api/system'
import { skipToast } from '@/common/request/interceptors'
import { settings } from '@/common/settings'
import { stored } from '@/common/storage'
import * as google from './googleApi'
import { mapFailure } from './request'
import * as tencent from './tencentApi'
import { noNames } from './types'

/** Whose maps this shop uses. Known once the keys are loaded. */
export let mapProvider: MapProvider = 'tencent' // eslint-disable-line import/no-mutable-exports

export function setMapKeys(keys?: string[] | null) {
  if (mapProvider === 'tencent' && keys?.length)
    tencent.setTencentKeys(keys)
}

let loading: Promise<void> | undefined

/** Asks the server which provider the shop uses, and for its keys. */
export function loadMapKeys(): Promise<void> {
  return loading ??= getMapKeys().then(({ data }) => {
    if (data?.keyType)
      mapProvider = String(data.keyType) === '1' ? 'tencent' : 'google'
    setMapKeys(data?.key)
  }).catch((refusal) => {
    skipToast(refusal) // every visitor would read it at the start, and none could do anything about it
    loading = undefined // the next page with a map asks again
  })
}

/** The provider's operations. The first page may ask for them before the keys are there. */
async function provider() {
  await loadMapKeys()
  return mapProvider === 'tencent' ? tencent : google
}

/** A response without the expected fields is a failure like any other. */
const orFail = <Result>(work: Promise<Result>) => work.catch(() => Promise.reject(mapFailure()))

/** The key with which the provider's map script is loaded. */
export async function getMapKey() {
  await loadMapKeys()
  return mapProvider === 'tencent' ? tencent.tencentKey() : settings.googleMapKey
}

export const geocode = (address: string) => orFail(provider().then(maps => maps.geocode(address)))

export const searchNearby = (query: NearbyQuery) => orFail(provider().then(maps => maps.searchNearby(query)))

export const searchSuggestion = (query: SuggestionQuery) => orFail(provider().then(maps => maps.searchSuggestion(query)))

/** A fix of the phone's position (WGS-84) as a point on the provider's map. */
export const translateFix = (fix: Fix) => orFail(provider().then(maps => maps.translateFix(fix)))

/** Cities by the first letter of their names, the letters without cities too. A failure's reason is a list without any. */
export async function tencentCityList(): Promise<CityGroup[]> {
  await loadMapKeys()
  const none: CityGroup[] = []
  return tencent.tencentCityList().catch(() => Promise.reject(none))
}

/** A point with its names; without geocoding it stays nameless. */
export async function namedPlace(latitude: number, longitude: number, withGeocode = true): Promise<UserGeolocation> {
  const names = withGeocode ? await orFail(provider().then(maps => maps.namesOf(latitude, longitude))) : noNames
  return { address_component: names, latitude, longitude, address: '' }
}

/** Names a point and keeps it as the user's place. */
export async function reverseGeocode(latitude: number, longitude: number, withGeocode = true) {
  const place = await namedPlace(latitude, longitude, withGeocode)
  stored.userGeolocation.set(place)
  return place
}
