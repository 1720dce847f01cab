/*
 * Follows a position from the phone's fix through its translation and naming to the stored place,
 * and checks what takes over when one of these steps fails. Before each test the permission, the
 * position service and the map answers are set to succeed; a test then spoils just the step it is
 * about. The tests look at the returned place, at the userGeolocation entry in storage and at the
 * toasts, and some at what a page would show. The last test is apart from this: it checks the
 * addresses with which a map app is opened.
 */
import type { UserGeolocation } from '@/common/utils/map/types'
import { beforeEach, expect, it, vi } from 'vitest'
import { choosePlace, findPosition, isUserPlaceKnown, useCachedLocation, useOpenNavigation, useUserLocation } from '@/common/utils/map'
import { answer, phone } from './uni'

/**
 * vi.mock is moved above the imports, so what its factory uses must be hoisted as well. It is an
 * object so that a test can switch the permission off later.
 */
const permission = vi.hoisted(() => ({ isGranted: true }))
vi.mock('@/common/utils/permission', () => ({
  // A refusal rejects with the bare value false, not with an Error.
  requestLocationPermission: () => permission.isGranted ? Promise.resolve(true) : Promise.reject(permission.isGranted),
}))

type PositionService = (found: (position: object) => void, failed: (error: object) => void) => void
let position: PositionService

beforeEach(async () => {
  permission.isGranted = true
  position = found => found({ coords: { latitude: 39.9, longitude: 116.4 } })
  // The stub looks the variable up at each call, so a test can replace position after this has
  // been set up.
  vi.stubGlobal('plus', {
    geolocation: { getCurrentPosition: (...args: Parameters<PositionService>) => position(...args) },
    nativeUI: { toast: (text: string) => void phone.toasts.push(text) },
  })
  // The translated place differs slightly from the fix (39.9 becomes 39.91), which lets a test
  // tell which of the two was used.
  answer('/ws/coord/v1/translate', { status: 0, locations: [{ lat: 39.91, lng: 116.41 }] })
  // The city follows from the address of the request: 39.9, 39.91 and 39.95 all contain 39.9 and
  // give 北京市, while a latitude such as 28.2 gives 长沙市.
  answer('/ws/geocoder', ({ url }: { url: string }) => ({
    status: 0,
    result: { address_component: { district: '', city: url.includes('39.9') ? '北京市' : '长沙市', province: '' } },
  }))
})

const { getLocation } = useCachedLocation()
const stored = () => phone.storage.get('userGeolocation')

it('finds the shopper on the provider\'s map, and again only when asked to', async () => {
  const place = await getLocation()
  expect(place).toMatchObject({ latitude: 39.91, longitude: 116.41, address_component: { city: '北京市' } })
  expect(stored()).toEqual(place)
  expect(isUserPlaceKnown()).toBe(true)

  // A new request would now give 39.95. The plain call still returns the stored 39.91, and only
  // the call with true goes back to the phone.
  answer('/ws/coord/v1/translate', { status: 0, locations: [{ lat: 39.95, lng: 116.45 }] })
  expect(await getLocation()).toEqual(place)
  expect(await getLocation(true)).toMatchObject({ latitude: 39.95 })
})

it('takes a chosen city at once, and keeps it when a fix arrives after all', async () => {
  // The promise resolves with the service's own success callback, so the test holds the fix back
  // and delivers it when it likes. getLocation is not awaited here, as it cannot finish yet.
  const arrive = await new Promise<Parameters<PositionService>[0]>((resolve) => {
    position = resolve
    getLocation()
  })
  // This call is made while the first is still waiting for the phone, and the chosen city must
  // answer it without a fix.
  const waited = getLocation()
  await choosePlace(28.2, 112.9)
  expect(await waited).toMatchObject({ latitude: 28.2 })

  vi.useFakeTimers()
  arrive({ coords: { latitude: 39.9, longitude: 116.4 } })
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  expect(phone.requests.at(-1)!.url).toContain('39.91') // the fix was followed to its end
  // Had the late fix not been processed yet, this would pass for the wrong reason; the check on
  // the last request rules that out.
  expect(stored()).toMatchObject({ latitude: 28.2, address_component: { city: '长沙市' } })
})

it('goes on with the untranslated fix when the translation fails', async () => {
  // The status is 0 but there are no locations, and that counts as a failure too. The raw 39.9 is
  // then sent on to be named.
  answer('/ws/coord/v1/translate', { status: 0 })
  expect(await getLocation()).toMatchObject({ latitude: 39.9, longitude: 116.4, address_component: { city: '北京市' } })
})

it.each([
  { when: 'the permission is refused', toasts: [], prepare: () => void (permission.isGranted = false) },
  { when: 'positioning is off', toasts: ['请打开手机定位服务'], prepare: () => void (position = (_, failed) => failed({ code: 1 })) },
  { when: 'the position takes too long', toasts: ['GPS信号弱，请重试'], prepare: () => void (position = (_, failed) => failed({ code: 3 })) },
])('takes the default place when $when, but never in place of a chosen city', async ({ prepare, toasts }) => {
  prepare()
  // The default place is named by the map service like any other; its latitude lacks 39.9, hence
  // 长沙市.
  expect(await getLocation()).toMatchObject({ latitude: 28.08452, longitude: 112.9127, address_component: { city: '长沙市' } })
  expect(phone.toasts).toEqual(toasts)
  expect(isUserPlaceKnown()).toBe(false)

  await choosePlace(39.9, 116.4)
  const chosen = stored() as UserGeolocation
  // A chosen place is stored as given: 39.9, not the 39.91 that a translation would make of it.
  expect(chosen.latitude).toBe(39.9)
  // Even a forced search that fails must leave the chosen city both as the result and in storage.
  expect([await getLocation(true), stored()]).toEqual([chosen, chosen])
  // A chosen city is not a measured position, so the user's own place still counts as unknown.
  expect(isUserPlaceKnown()).toBe(false)
  // findPosition has no default to fall back on: it rejects in all three cases, and with something
  // other than an Error.
  await expect(findPosition()).rejects.not.toBeInstanceOf(Error)
})

it('does not wait for ever for a silent position service', async () => {
  vi.useFakeTimers()
  // Neither callback is ever called, so just a timer can end the wait. The clock is made fake
  // before getLocation starts, or that timer would run in real time.
  position = () => {}
  const place = getLocation()
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  expect(await place).toMatchObject({ latitude: 28.08452 })
})

it('has a place even when no map service responds', async () => {
  phone.answers.length = 0
  permission.isGranted = false
  // These names are built in: the map service's answer would have been 长沙市, with the last
  // character.
  expect((await getLocation()).address_component).toEqual({ district: '长沙', city: '长沙', province: '长沙' })
  expect(stored()).toMatchObject({ latitude: 28.08452 })
})

it.each([
  { names: 'are refused', respond: () => answer('/ws/geocoder', { status: 121 }) },
  { names: 'are null', respond: () => answer('/ws/geocoder', { status: 0, result: null }) },
  { names: 'do not come', respond: () => answer('/ws/', () => new Promise<never>(() => {})) },
  { names: 'are lost with the network', respond: () => void (phone.answers.length = 0) },
])('takes the measured place when its names $names, and names it later', async ({ respond }) => {
  await choosePlace(28.2, 112.9)
  // Copied before respond() runs, because one case empties the list and the others add to it.
  // Later the copy is put back into the same array.
  const answers = [...phone.answers]
  respond()
  vi.useFakeTimers()
  const { latitude, addressText, getUserLocation } = useUserLocation()
  const located = getUserLocation(true)
  await vi.runAllTimersAsync()
  await located
  // Nobody moves the fake clock here, so a call that waited for the names would hang in the case
  // where they do not come.
  await getUserLocation() // a known place is there at once
  vi.useRealTimers()
  // One digit allows a difference below 0.05, which covers both 39.91 and the raw 39.9. The last
  // two cases take the translation away along with the names.
  expect(latitude.value).toBeCloseTo(39.9, 1)
  expect(addressText.value).toBe('当前位置')
  expect(isUserPlaceKnown()).toBe(true)

  phone.answers.splice(0, Infinity, ...answers)
  await getUserLocation()
  // The names arrive after getUserLocation has returned, so the test polls until both the page and
  // the storage have them.
  await expect.poll(() => [addressText.value, (stored() as UserGeolocation).address_component.city]).toEqual(['北京市', '北京市'])
  expect(isUserPlaceKnown()).toBe(true)
})

it('keeps what a page shows when the phone returns no coordinates', async () => {
  position = found => found({ coords: { latitude: '', longitude: '' } })
  // Empty coordinates are no position, yet the default place does not step in either: the promise
  // rejects with undefined.
  await expect(getLocation()).rejects.toBeUndefined()

  const { latitude, addressText, getUserLocation } = useUserLocation()
  await getUserLocation()
  // getUserLocation swallows that rejection, and the page keeps its starting values.
  expect([latitude.value, addressText.value]).toEqual([28.08452, ''])

  position = found => found({ coords: { latitude: 39.9, longitude: 116.4 } })
  await getUserLocation()
  expect([latitude.value, addressText.value]).toEqual([39.91, '北京市'])
})

// The title must be encoded in full. A bare & would end the parameter and a bare # would cut off
// the rest of the address: they become %26 and %23, and the space %20.
it.each([
  { platform: 'android', button: 1, opened: 'qqmap://map/marker?marker=coord:28.1,112.9;title:%E8%8C%B6%26%E9%85%92%20%E9%A6%86%23' },
  { platform: 'ios', button: 1, opened: 'qqmap://map/geocoder?coord=28.1,112.9&title=%E8%8C%B6%26%E9%85%92%20%E9%A6%86%23' },
  { platform: 'ios', button: 3, opened: 'iosamap://viewMap?sourceApplication=applicationName&poiname=%E8%8C%B6%26%E9%85%92%20%E9%A6%86%23&lat=28.1&lon=112.9&dev=0' },
  { platform: 'android', button: 0, opened: undefined },
])('opens a place in map app $button on $platform', async ({ platform, button, opened }) => {
  vi.mocked(uni.getSystemInfoSync).mockReturnValue({ platform } as any)
  const addresses: string[] = []
  vi.stubGlobal('plus', {
    nativeUI: { actionSheet: (_: object, choose: (event: object) => void) => choose({ index: button }) },
    runtime: {
      openURL(address: string, fail: () => void) {
        addresses.push(address)
        // Each attempt fails at once, as on a phone without the app, which is why every opened
        // address also expects a toast. Index 0 opens nothing and so says nothing.
        fail()
      },
    },
  })
  // The location is given as longitude, latitude, while the addresses want the latitude first.
  await useOpenNavigation().openNavigation({ location: [112.9, 28.1], title: '茶&酒 馆#' })
  expect(addresses).toEqual(opened ? [opened] : [])
  expect(phone.toasts).toEqual(opened ? ['本机未安装指定的地图应用'] : [])
})
