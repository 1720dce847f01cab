import type { Fix, MapPlace } from '@/common/utils/map'
import { computed, ref, shallowRef } from 'vue'
import { useDebounce } from '@/common/hooks/use-debounce'
import { stored } from '@/common/storage'
import { searchNearby, searchSuggestion } from '@/common/utils/map'
import { usePlaceList } from '@/components/places/use-place-list'

const typingPauseMs = 500
const lastPage = 10

/** The place of a store, out of those around the map's centre or those that a keyword means. */
export function useStorePlace() {
  const known = stored.userGeolocation.get()
  /** Where it began, or the place that was tapped last. */
  const point = ref<Fix>(known?.latitude
    ? { latitude: Number(known.latitude), longitude: Number(known.longitude) }
    : { latitude: 39.908823, longitude: 116.39747 })
  const { places, state, find, loadMore } = usePlaceList()

  const lookAround = ({ latitude, longitude }: Fix) => find(() => searchNearby({ latitude, longitude }))
  lookAround(point.value)

  const keyword = ref('')
  const typing = useDebounce(search, typingPauseMs)

  function search() {
    typing.cancel()
    places.value = []
    // All pages of a search are ordered from the same point
    const query = { ...point.value, keyword: keyword.value.trim() }
    return query.keyword ? find(page_index => searchSuggestion({ ...query, page_index }), lastPage) : lookAround(query)
  }

  function type(text: string) {
    keyword.value = text
    typing.start()
  }

  const tapped = shallowRef<MapPlace>()

  function tick(place: MapPlace) {
    const { lat, lng } = place.location
    tapped.value = place
    point.value = { latitude: lat, longitude: lng }
    uni.$emit('updateMapCenter', { lat, lng }) // or the map reports the move as the user's, and the list is replaced
  }

  return {
    point,
    keyword,
    places,
    state,
    ticked: computed(() => places.value.find(place => place === tapped.value)),
    lookAround,
    type,
    /** The keyboard's search key; with nothing it is the clear icon, which leaves the list. */
    confirmKeyword: (text: string) => text ? search() : typing.cancel(),
    reachEnd: () => keyword.value.trim() ? loadMore() : undefined,
    retry: loadMore,
    tick,
  }
}
