import type { Fix, UserGeolocation } from './types'
import { ref } from 'vue'
import { defaultCoordinates } from '@/common/constants'
import { $t } from '@/common/messages'
import { stored } from '@/common/storage'
import { $toastApp } from '@/common/utils/feedback'
import { requestLocationPermission } from '@/common/utils/permission'
// #ifdef H5
import { browserPosition } from './position.h5'
// #endif
import { namedPlace, reverseGeocode, translateFix } from './services'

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

/** The last resort: the place of the default point, without asking anybody. */
function fallBack(): UserGeolocation {
  return { address_component: { district: '长沙', city: '长沙', province: '长沙' }, latitude: defaultLatitude, longitude: defaultLongitude, address: '' }
}

/** Without a position the place that is known stays, such as a chosen city. */
async function placeWithoutFix(withGeocode: boolean): Promise<UserGeolocation> {
  return stored.userGeolocation.get() ?? namedPlace(defaultLatitude, defaultLongitude, withGeocode).catch(fallBack)
}

/** A fix as a point on the provider's map. Without the conversion it is still right to some hundred metres. */
async function pointOf(fix: Partial<Fix> | undefined): Promise<Fix> {
  if (!fix?.latitude || !fix.longitude)
    return Promise.reject() // eslint-disable-line prefer-promise-reject-errors
  return translateFix(fix as Fix).catch(() => fix as Fix)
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
  const { latitude, longitude } = await pointOf(fix)
  return namedPlace(latitude, longitude, withGeocode).then(
    place => ({ ...place, isMeasured: true }),
    () => stored.userGeolocation.get() ?? fallBack(), // the last known place is nearer to the user than the default one
  )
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
  const latitude = ref<number>(defaultLatitude)
  const longitude = ref<number>(defaultLongitude)
  const addressText = ref('')

  async function getUserLocation(force = false) {
    try {
      const place = await getLocation(force)
      latitude.value = place.latitude
      longitude.value = place.longitude
      addressText.value = place.address_component.city
    }
    catch {} // the page goes on with what it shows
  }
  return { latitude, longitude, addressText, getUserLocation }
}
