import type { Fix, UserGeolocation } from './types'
import { computed, shallowRef } from 'vue'
import { defaultCoordinates } from '@/common/constants'
import { $t } from '@/common/messages'
import { stored } from '@/common/storage'
import { $toastApp } from '@/common/utils/feedback'
import { requestLocationPermission } from '@/common/utils/permission'
import { wait } from '@/common/utils/wait'
// #ifdef H5
import { browserPosition } from './position.h5'
// #endif
import { mapFailure } from './request'
import { namedPlace, reverseGeocode, translateFix } from './services'
import { noNames } from './types'

const [defaultLatitude, defaultLongitude] = defaultCoordinates

const timeoutMs = 10000

/** One fix of the position service, in GPS coordinates. */
function takeFix(): Promise<Partial<Fix> | undefined> {
  return new Promise((resolve, reject) => {
    const take = ({ coords }: { coords?: Partial<Fix> }) => resolve(coords)
    const options = { provider: 'system', timeout: timeoutMs, geocode: false } as const
    // #ifdef APP-PLUS
    plus.geolocation.getCurrentPosition(take, reject, options)
    // #endif
    // #ifdef H5
    browserPosition.getCurrentPosition(take, reject, options)
    // #endif
    setTimeout(reject, timeoutMs + 1000) // the service's own time does not run while it asks the user
  })
}

/** A map service only refines a position that is known without it: nobody waits for that long. */
const soon = <Result>(work: Promise<Result>) => Promise.race([work, wait(3000).then(() => Promise.reject(mapFailure()))])

/** The last resort: the place of the default point, without asking anybody. */
function fallBack(): UserGeolocation {
  return { address_component: { district: '长沙', city: '长沙', province: '长沙' }, latitude: defaultLatitude, longitude: defaultLongitude, address: '' }
}

/** Without a position the place that is known stays, such as a chosen city. */
async function placeWithoutFix(withGeocode: boolean): Promise<UserGeolocation> {
  return stored.userGeolocation.get() ?? soon(namedPlace(defaultLatitude, defaultLongitude, withGeocode)).catch(fallBack)
}

/** A fix as a point on the provider's map. Without the conversion it is still right to some hundred metres. */
async function pointOf({ latitude, longitude }: Partial<Fix> = {}): Promise<Fix> {
  if (!latitude || !longitude)
    return Promise.reject() // eslint-disable-line prefer-promise-reject-errors
  const fix = { latitude, longitude } // a browser's own object can't be copied
  return soon(translateFix(fix)).catch(() => fix)
}

/** The place with its names; as it is while they cannot be had. */
async function withNames(place: UserGeolocation): Promise<UserGeolocation> {
  if (place.address_component.city)
    return place
  return soon(namedPlace(place.latitude, place.longitude)).then(({ address_component }) => ({ ...place, address_component }), () => place)
}

/** Where the phone is. Rejects when it does not say, and stores nothing: a chosen city stays. */
export async function findPosition() {
  await requestLocationPermission()
  return pointOf(await takeFix())
}

async function findPlace(openGpsText: string, gpsErrorText: string, withGeocode: boolean): Promise<UserGeolocation> {
  try {
    await requestLocationPermission()
  }
  catch {
    return placeWithoutFix(withGeocode)
  }

  let fix: Partial<Fix> | undefined
  try {
    fix = await takeFix()
  }
  catch (error) {
    if (error)
      $toastApp([1, 2].includes((error as { code: number }).code) ? openGpsText : gpsErrorText)
    return placeWithoutFix(withGeocode)
  }
  const place: UserGeolocation = { address_component: noNames, ...await pointOf(fix), address: '', isMeasured: true }
  return withGeocode ? withNames(place) : place
}

/** Whether a distance from the stored place is one from the user. */
export const isUserPlaceKnown = () => !!stored.userGeolocation.get()?.isMeasured

/** Those that wait for the user's place. */
const waiting = new Set<(place: UserGeolocation) => void>()

/**
 * Where the user is now; the last known place, else the shop's default one, when the phone does not say. Stores what it resolves with.
 * Rejects only when the phone returns no coordinates.
 */
export function getCurrentLocation(openGpsText: string, gpsErrorText: string, withGeocode = true) {
  return new Promise<UserGeolocation>((resolve, reject) => {
    waiting.add(resolve)
    findPlace(openGpsText, gpsErrorText, withGeocode).then((place) => {
      if (waiting.has(resolve))
        stored.userGeolocation.set(place)
      resolve(place)
    }, reject).finally(() => waiting.delete(resolve))
  })
}

/** The user picks their location. That overrides a pending GPS fix, and ends the wait for it. */
export async function choosePlace(latitude: number, longitude: number) {
  const place = await reverseGeocode(latitude, longitude)
  waiting.forEach(resolve => resolve(place))
  waiting.clear()
}

const locate = () => getCurrentLocation($t('nearby.openGPS'), $t('nearby.GPSErr'))

/** Pages that want the first place at the same time share one permission prompt. */
let firstPlace: Promise<UserGeolocation> | undefined
const locateOnce = () => firstPlace ??= locate().finally(() => firstPlace = undefined)

/** The stored place, or a new one when there is none or `force` asks for it. */
export function useCachedLocation() {
  const getLocation = async (force = false) => force ? locate() : stored.userGeolocation.get() ?? locateOnce()
  return { getLocation }
}

/** The shopper's place for a page to show: the default point until it is known. */
export function useUserLocation() {
  const { getLocation } = useCachedLocation()
  const place = shallowRef<UserGeolocation>()

  async function getUserLocation(force = false) {
    try {
      place.value = await getLocation(force)
      nameLater(place.value)
    }
    catch {} // the page goes on with what it shows
  }

  /** Nobody waits for names that could not be had at first. */
  async function nameLater(known: UserGeolocation) {
    const named = await withNames(known)
    if (named === known || place.value !== known)
      return
    place.value = named
    if (stored.userGeolocation.get()?.latitude === known.latitude) // unless another was chosen meanwhile
      stored.userGeolocation.set(named)
  }

  return {
    latitude: computed(() => place.value?.latitude ?? defaultLatitude),
    longitude: computed(() => place.value?.longitude ?? defaultLongitude),
    /** The city; where it has no name, that the user is there. */
    addressText: computed(() => place.value?.address_component.city || (place.value?.isMeasured ? $t('nearby.当前位置') : '')),
    getUserLocation,
  }
}
