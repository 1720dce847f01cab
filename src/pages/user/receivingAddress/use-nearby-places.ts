import type { Fix } from '@/common/utils/map'
import { ref, watch } from 'vue'
import { defaultCoordinates } from '@/common/constants'
import { useDebounce } from '@/common/hooks/use-debounce'
import { $t } from '@/common/messages'
import { stored } from '@/common/storage'
import { getCurrentLocation, searchNearby, searchSuggestion } from '@/common/utils/map'
import { usePlaceList } from '@/components/places/use-place-list'

/** The places around a point that the shopper moves, or those that a keyword means. */
export function useNearbyPlaces() {
  const [latitude, longitude] = defaultCoordinates
  /** Where the map is to show. */
  const start = ref<Fix>({ latitude, longitude })
  let middle = start.value
  let hasMoved = false

  const keyword = ref('')
  const { places, state, find } = usePlaceList()
  const search = () => find(() => (keyword.value ? searchSuggestion : searchNearby)({ ...middle, keyword: keyword.value }))

  /** Begins where the shopper is. */
  async function begin() {
    const known = stored.userGeolocation.get()
    const found = known || await getCurrentLocation($t('nearby.openGPS'), $t('nearby.GPSErr'), false).catch(() => undefined)
    if (hasMoved) // the user did not wait
      return
    if (found)
      start.value = middle = { latitude: found.latitude, longitude: found.longitude }
    search()
  }

  /** The shopper looks somewhere else. */
  function lookAt(centre: Fix) {
    const isSame = Math.abs(centre.latitude - middle.latitude) + Math.abs(centre.longitude - middle.longitude) < 1e-5
    middle = centre
    if (isSame)
      return
    hasMoved = true
    if (!keyword.value)
      search()
  }

  watch(keyword, useDebounce(search, 300).start)

  return { start, keyword, places, state, search, begin, lookAt }
}
