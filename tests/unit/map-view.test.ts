/*
 * Runs the logic of the map component without drawing anything, and checks what it tells the page
 * through emit and the render module through its refs. openMap mounts a bare component with a
 * renderer that does nothing, so setup and unmounting take place as in the app. Several events
 * carry a callback by which the page answers; the tests fetch it with lastOf and call it
 * themselves.
 */
import type { MapProps } from '@/components/tmap/use-map-view'
import { beforeEach, expect, it, vi } from 'vitest'
import { createRenderer, nextTick } from 'vue'
import { useMapView } from '@/components/tmap/use-map-view'

/**
 * Hoisted because the mock factory below, which is moved above the imports, refers to it.
 */
const place = vi.hoisted(() => ({ latitude: 28.1, longitude: 112.9 }))
vi.mock('@/common/utils/map', () => ({
  mapProvider: 'tencent',
  getMapKey: () => Promise.resolve('key'),
  getCurrentLocation: () => Promise.resolve(place),
}))

/** The map's logic lives in a component; what it draws is of no interest here. */
function openMap(props: Partial<MapProps> = {}) {
  const nothing = () => null as any
  const { createApp } = createRenderer({ patchProp: nothing, insert: nothing, remove: nothing, createElement: nothing, createText: nothing, createComment: nothing, setText: nothing, setElementText: nothing, parentNode: nothing, nextSibling: nothing })
  const emit = vi.fn()
  let view!: ReturnType<typeof useMapView>
  const app = createApp({
    setup() {
      // Mounting runs setup at once, so view is assigned before openMap returns it.
      view = useMapView({ latitude: 28, longitude: 112, ...props }, emit)
      return () => null
    },
  })
  app.mount({})
  // lastOf drops the event's name and gives the remaining arguments of its latest emission; it
  // throws if the event was never sent.
  return { view, emit, close: () => app.unmount(), lastOf: (event: string) => emit.mock.calls.filter(([name]) => name === event).at(-1)!.slice(1) }
}

// The pan test leaves the clock fake, and the tests after it need real ticks.
beforeEach(() => void vi.useRealTimers())

it('hands the key to the render module when it has one', async () => {
  const { view } = openMap()
  // The key comes from a promise, so right after mounting there is nothing to hand over.
  expect(view.mapInfo.value).toBeNull()
  await vi.waitFor(() => expect(view.mapInfo.value).toMatchObject({ key: 'key', type: 'tencent' }))
})

it('asks for the markers only after the page has taken the user\'s place over', async () => {
  const { view, lastOf } = openMap({ autoLocation: true })
  await view.getLocation()
  const [found, done] = lastOf('updateLocation')
  expect(found).toEqual(place)
  // The place has been announced but the page has not called back yet; asking for markers now
  // could use its old position.
  expect(view.hasInit.value).toBe(false)
  done()
  await nextTick()
  expect(view.hasInit.value).toBe(true)
})

it('empties what it tells the render module before it says it again', async () => {
  const { view, lastOf } = openMap()
  const markers = [{ id: 1, latitude: 28, longitude: 112 }]
  // The second round hands over the very same markers. The empty value for one tick makes even
  // that a change.
  for (let time = 0; time < 2; time++) {
    view.getMarkerArray()
    lastOf('getMarkerArray')[0](markers)
    expect(view.markerArrayRes.value).toEqual([])
    await nextTick()
    expect(view.markerArrayRes.value).toEqual([markers, true])
  }
})

it('tells the page where a long pan ended, with a second between two reports', () => {
  vi.useFakeTimers()
  const { view, emit, lastOf } = openMap()
  // All three pans happen at the same instant: 1 is reported at once, 2 is dropped, and 3 follows
  // when the second is over.
  for (const latitude of [1, 2, 3])
    view.onMapPan({ latitude, longitude: 0 })
  expect(lastOf('mapPan')[0].latitude).toBe(1)
  vi.advanceTimersByTime(1000)
  expect(lastOf('mapPan')[0].latitude).toBe(3)
  vi.advanceTimersByTime(5000)
  // The extra five seconds would reveal a report that repeats without a new pan.
  expect(emit).toHaveBeenCalledTimes(2)
})

it('leaves the recentring of the map below alone when it closes', async () => {
  // Both maps listen to the same event. If closing removed the listeners by the event's name
  // alone, the map below would go deaf too.
  const [below, above] = [openMap(), openMap()]
  above.close()
  uni.$emit('updateMapCenter', { lat: 1, lng: 2 })
  await nextTick()
  expect(below.view.mapCenter.value).toEqual({ lat: 1, lng: 2 })
  expect(above.view.mapCenter.value).toBeNull()
})
