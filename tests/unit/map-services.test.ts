/*
 * Checks how the map module gets its provider and keys from the server, moves on from spent keys,
 * and brings the answers of Tencent and Google into one shape. Provider and key are state of the
 * module, so it is loaded afresh for each test and always reached through the map variable. Tests
 * queue answers by a piece of the address and then read back the requests that went out. A call
 * for which no answer was set up fails, and several tests rely on that.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { answer, phone } from './uni'

let map: typeof import('@/common/utils/map')

beforeEach(async () => {
  vi.resetModules() // provider and keys live as long as the app
  // The import has to follow the reset: a static import at the top would keep one instance, with
  // its keys, for all tests.
  map = await import('@/common/utils/map')
})

const keyMap = (keyType: string | undefined, ...key: string[]) => answer('basics/keyMap', { code: 200, data: { keyType, key } })

/** The fields of each request that went to a map service, in order. */
function sent(path: string) {
  // Values come back decoded and as strings, so a page size of 20 is compared as '20'.
  return phone.requests
    .filter(({ url }) => url.includes(path))
    .map(({ url }) => Object.fromEntries(new URLSearchParams(url.split('?')[1])))
}

const inChangsha = { status: 0, result: { address_component: { district: '岳麓区', city: '长沙市', province: '湖南省' } } }

// Without a type the provider is Tencent. Type 2 means Google, which gets an empty key even though
// the server sent one.
it.each([
  { keyType: '1', keys: ['a', 'b'], provider: 'tencent', key: 'a' },
  { keyType: undefined, keys: ['a'], provider: 'tencent', key: 'a' },
  { keyType: '2', keys: ['a'], provider: 'google', key: '' },
  { keyType: '1', keys: [], provider: 'tencent', key: '' },
])('takes provider and key from the server: $keyType $keys', async ({ keyType, keys, provider, key }) => {
  keyMap(keyType, ...keys)
  await map.loadMapKeys()
  // Read from the module object after loading, since the exported value changes when the server's
  // answer arrives.
  expect(map.mapProvider).toBe(provider)
  expect(await map.getMapKey()).toBe(key)
})

it('lives without keys, and asks for them again when a map is needed', async () => {
  // No answer for the keys is set up yet. The empty result must not be remembered as final, or the
  // key that comes next would never be fetched.
  expect(await map.getMapKey()).toBe('')
  keyMap('1', 'late')
  expect(await map.getMapKey()).toBe('late')
})

it('keeps a refusal of the keys to itself: the user can do nothing about it', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const told = vi.fn()
  uni.$on('request:message', told)
  answer('basics/keyMap', { code: 500, msg: 'no keys' })
  await map.loadMapKeys()
  // A message could come with a delay, so two seconds are let pass before concluding that there
  // was none.
  await vi.advanceTimersByTimeAsync(2000)
  expect(told).not.toHaveBeenCalled()
})

it('tells a map provider nothing about the shopper', async () => {
  // With a token in storage, the empty header below shows that it is not sent along to the map
  // service.
  phone.storage.set('token', 'secret')
  keyMap('1', 'a')
  answer('/ws/geocoder', { status: 0, result: { location: { lat: 28, lng: 112 } } })
  // The & in the address would split the query if it were not encoded; read back, it must be one
  // field again.
  expect(await map.geocode('麓谷 & 1')).toEqual({ latitude: 28, longitude: 112 })
  expect(phone.requests.at(-1)!.header).toEqual({})
  expect(sent('/ws/geocoder')).toEqual([{ key: 'a', address: '麓谷 & 1' }])
})

it('goes on with the next key when one is spent, once for all requests in flight', async () => {
  keyMap('1', 'spent', 'good', 'spare')
  answer('/ws/geocoder', ({ url }: { url: string }) => url.includes('key=spent') ? { status: 121 } : inChangsha)
  // Both requests start with the spent key and both are refused. If each moved on by itself, the
  // second would skip good and end at spare.
  await Promise.all([map.reverseGeocode(1, 1), map.reverseGeocode(2, 2)])
  expect(await map.getMapKey()).toBe('good')
})

it('gives up when the last key is spent', async () => {
  keyMap('1', 'a', 'b')
  answer('/ws/geocoder', { status: 121 })
  await expect(map.geocode('x')).rejects.toEqual({ status: 500 })
  // Each key is tried once and in order; the search does not start over from the first.
  expect(sent('/ws/geocoder').map(({ key }) => key)).toEqual(['a', 'b'])
})

it('asks again, but not for ever, when the provider is asked too fast', async () => {
  vi.useFakeTimers()
  keyMap('1', 'a')
  // The first request is told to slow down and its repeat succeeds. Once the list is empty, shift
  // gives undefined and each further answer is 120 again.
  const answers = [{ status: 120 }, inChangsha]
  answer('/ws/geocoder', () => answers.shift() ?? { status: 120 })
  const first = map.reverseGeocode(28, 112)
  await vi.runAllTimersAsync()
  expect((await first).address_component.city).toBe('长沙市')

  // The expectation is attached before the clock moves, so that the rejection already has a
  // handler when it comes. That the timers run out at all shows the repeats are limited.
  const second = expect(map.geocode('x')).rejects.toEqual({ status: 500 })
  await vi.runAllTimersAsync()
  await second
  vi.useRealTimers()
})

it('keeps the named place, and none when the names fail', async () => {
  keyMap('1', 'a')
  // No geocoder answer is set up, so the naming fails and nothing may be stored.
  await expect(map.reverseGeocode(28, 112)).rejects.toEqual({ status: 500 })
  expect(phone.storage.has('userGeolocation')).toBe(false)

  // Outside the usual shape the levels count from large to small: 1 is the province, 2 the city, 3
  // the district. Level 3 wins over the district field, so C is kept and not x.
  answer('/ws/geocoder', { status: 0, result: { address_component: { district: 'x', ad_level_1: 'A', ad_level_2: 'B', ad_level_3: 'C' } } })
  const place = { address_component: { province: 'A', city: 'B', district: 'C' }, latitude: 28, longitude: 112, address: '' }
  expect(await map.reverseGeocode(28, 112)).toEqual(place)
  expect(phone.storage.get('userGeolocation')).toEqual(place)
})

it('needs nobody to keep a place without names', async () => {
  const { address_component } = await map.reverseGeocode(28, 112, false)
  expect(address_component).toEqual({ district: '', city: '', province: '' })
  // With false as the third argument not even the keys are fetched, so this works without any
  // network.
  expect(phone.requests).toEqual([])
})

it('gives every place the same names under both providers', async () => {
  keyMap('1', 'a')
  const location = { lat: 28, lng: 112 }
  answer('/ws/place/v1/search', { status: 0, data: [{ id: '7', title: '茶馆', address: '一路', location }] })
  // An empty suggestion comes without a data field at all, and must still give an empty list.
  answer('/ws/place/v1/suggestion', { status: 0, count: 0 })
  const [place] = await map.searchNearby({ latitude: 28, longitude: 112, keyword: '' })
  expect(place).toMatchObject({ id: '7', title: '茶馆', name: '茶馆', vicinity: '一路', geometry: { location } })
  expect(await map.searchSuggestion({ latitude: 28, longitude: 112, keyword: '茶', page_index: 3 })).toEqual([])
  // The empty keyword is left out of the first request. In the second the keyword also serves as
  // the region.
  expect(sent('/ws/place')).toEqual([
    { key: 'a', boundary: 'nearby(28,112,5000)', page_size: '20' },
    { key: 'a', keyword: '茶', region: '茶', location: '28,112', page_index: '3', page_size: '10' },
  ])
})

it('lists cities under the letter that people look for them', async () => {
  keyMap('1', 'a')
  const city = (fullname: string) => ({ id: fullname, fullname, location: { lat: 0, lng: 0 } })
  // The cities are taken from the second list of the result.
  answer('/ws/district', { status: 0, result: [[], ['厦门市', '北京市', '重庆市', '长沙市', '蚌埠市'].map(city)] })
  const groups = await map.tencentCityList()
  // I, U and V are missing because no pinyin syllable begins with them. Letters without a city
  // keep an empty group.
  expect(groups.map(({ letter }) => letter).join('')).toBe('ABCDEFGHJKLMNOPQRSTWXYZ')
  // Some of these characters have two readings: 重 alone may be zhong and 厦 may be sha, but the
  // cities belong under C and X. Within a letter the order of the server stays, so 重庆市 precedes
  // 长沙市.
  expect(Object.fromEntries(groups.filter(({ data }) => data.length).map(({ letter, data }) => [letter, data.map(({ fullname }) => fullname)])))
    .toEqual({ B: ['北京市', '蚌埠市'], C: ['重庆市', '长沙市'], X: ['厦门市'] })
})

it('has no cities when the list fails', async () => {
  keyMap('1', 'a')
  // The rejection carries an empty list, not an Error.
  await expect(map.tencentCityList()).rejects.toEqual([])
})

const part = (long_name: string, ...types: string[]) => ({ long_name, types })

// Names are picked by their types: the sublocality is the district, the locality the city and the
// first administrative level the province. A lone name without types serves as district and city,
// and the province stays empty.
it.each([
  {
    about: 'a full address',
    parts: [part('58号', 'street_number'), part('桐梓坡路', 'route'), part('岳麓区', 'sublocality_level_1', 'sublocality'), part('长沙市', 'locality'), part('湖南省', 'administrative_area_level_1'), part('中国', 'country')],
    names: { district: '岳麓区', city: '长沙市', province: '湖南省' },
  },
  { about: 'a single name', parts: [{ long_name: 'X' }], names: { district: 'X', city: 'X', province: '' } },
])('reads district, city and province from $about of Google', async ({ parts, names }) => {
  keyMap('2')
  answer('/maps/api/geocode', { results: [{ address_components: parts }] })
  expect((await map.reverseGeocode(28, 112)).address_component).toEqual(names)
  expect(sent('/maps/api/geocode')[0].language).toBe('zh-CN')
})

it('takes a place without names while Google cannot be reached, but none that Google does not know', async () => {
  keyMap('2')
  expect((await map.reverseGeocode(28, 112)).address_component.city).toBe('')
  // Removes whatever the first call stored; otherwise the last check could not tell whether the
  // second call kept a place.
  phone.storage.delete('userGeolocation')
  // Here Google does respond, with no result, and that is a rejection, unlike the silence before.
  answer('/maps/api/geocode', { results: [] })
  await expect(map.reverseGeocode(28, 112)).rejects.toEqual({ status: 500 })
  expect(phone.storage.has('userGeolocation')).toBe(false)
})
