import type { MapPlace } from '@/common/utils/map'
import { ref, shallowRef } from 'vue'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { noResponse } from '@/common/request'
import { latestOnly } from '@/common/utils/latest-only'

export type PlacesState = 'loading' | 'ready' | 'failed'

const isSame = (one: MapPlace, other: MapPlace) => one.id === other.id && one.title === other.title && one.vicinity === other.vicinity

/** The places that the latest search found, a page at a time. A failure leaves what is listed. */
export function usePlaceList() {
  const places = shallowRef<MapPlace[]>([])
  const state = ref<PlacesState>('loading')
  const nextRequest = latestOnly()
  const retryOnReturn = useRetryOnReturn(() => state.value === 'failed', loadMore)
  let search: { ask: (page: number) => Promise<MapPlace[]>, page: number, lastPage: number } | undefined

  /** The next page; after a failure the same one again. */
  async function loadMore() {
    if (!search || search.page > search.lastPage || (search.page > 1 && state.value === 'loading'))
      return
    const isLatest = nextRequest()
    state.value = 'loading'
    const found = await search.ask(search.page).catch(() => undefined)
    if (!isLatest())
      return
    state.value = found ? 'ready' : 'failed'
    if (!found)
      return retryOnReturn(noResponse)
    // A provider without pages gives the same places again
    const listed = search.page === 1 ? [] : places.value
    const added = found.filter(place => !listed.some(other => isSame(place, other)))
    places.value = [...listed, ...added]
    search.page = added.length ? search.page + 1 : Infinity
  }

  function find(ask: (page: number) => Promise<MapPlace[]>, lastPage = 1) {
    search = { ask, page: 1, lastPage }
    return loadMore()
  }

  return { places, state, find, loadMore }
}
