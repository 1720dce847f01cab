/*
 * Drives the place search of the store page on a fake clock, with both map searches mocked. Typing
 * starts a search only once time has passed, `reachEnd` asks for the next page, and the titles in
 * the list tell which calls filled it. Each case makes its own map state, and the mocks are reset
 * before it.
 */
import type { MapPlace } from '@/common/utils/map'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { searchNearby, searchSuggestion } from '@/common/utils/map'
import { useStorePlace } from '@/pages/store/use-store-place'
import './uni'

vi.mock('@/common/utils/map', () => ({ searchNearby: vi.fn(), searchSuggestion: vi.fn() }))

/**
 * The mocks below put their arguments into the title: "near 5" comes from a search around latitude
 * 5, "a2" from page 2 of the keyword a.
 */
const found = (title: string) => [{ title, location: { lat: 1, lng: 2 } } as MapPlace]
const titles = ({ places }: ReturnType<typeof useStorePlace>) => places.value.map(({ title }) => title)

beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(searchNearby).mockReset().mockImplementation(async ({ latitude }) => found(`near ${latitude}`))
  vi.mocked(searchSuggestion).mockReset().mockImplementation(async ({ keyword, page_index }) => found(`${keyword}${page_index}`))
})
afterEach(() => vi.useRealTimers())

async function searchFor(map: ReturnType<typeof useStorePlace>, keyword: string) {
  map.type(keyword)
  // The async form also lets promises settle between timers, so an answered first page is in the
  // list afterwards.
  await vi.advanceTimersByTimeAsync(500)
}

it('loads ten pages of a keyword, one at a time, and a failed one again', async () => {
  const map = useStorePlace()
  await searchFor(map, 'a')
  vi.mocked(searchSuggestion).mockRejectedValueOnce({})
  for (let i = 0; i < 12; i++)
    await Promise.all([map.reachEnd(), map.reachEnd()])
  expect(titles(map)).toEqual(Array.from({ length: 10 }, (_, i) => `a${i + 1}`))
  // Page 1 came with the keyword and the first round fails; nine rounds load pages 2 to 10 and the
  // last two ask for nothing: 1 + 1 + 9 = 11. The second call of a pair adds no request.
  expect(searchSuggestion).toHaveBeenCalledTimes(11)
})

it('lets the latest search win, and shows what is near the tapped place when the keyword is deleted', async () => {
  const map = useStorePlace()
  let respond = (_: MapPlace[]) => {}
  // This answer stays open until `respond` is called, which happens after the newer search has
  // filled the list.
  vi.mocked(searchSuggestion).mockReturnValueOnce(new Promise(resolve => respond = resolve))
  await searchFor(map, 'old')
  await searchFor(map, 'new')
  respond(found('late'))
  await vi.advanceTimersByTimeAsync(0)
  expect(titles(map)).toEqual(['new1'])

  // The ticked place lies at latitude 1, hence "near 1" once the keyword is gone.
  map.tick(map.places.value[0])
  await searchFor(map, '')
  await map.reachEnd()
  expect([titles(map), map.ticked.value]).toEqual([['near 1'], undefined])
})

it('searches near its point after a pan, and leaves the list when the keyword is cleared by its icon', async () => {
  const map = useStorePlace()
  await map.lookAround({ latitude: 5, longitude: 5 })
  expect(titles(map)).toEqual(['near 5'])
  await searchFor(map, 'a')
  expect(searchSuggestion).toHaveBeenCalledWith({ keyword: 'a', latitude: 39.908823, longitude: 116.39747, page_index: 1 })
  // Both calls come before the 500 ms are over, so the confirmation has to stop the search that
  // the empty text would start.
  map.type('')
  map.confirmKeyword('')
  await vi.advanceTimersByTimeAsync(500)
  await map.reachEnd()
  expect(titles(map)).toEqual(['a1'])
})
