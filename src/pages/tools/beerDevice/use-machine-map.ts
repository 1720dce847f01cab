import type { BeerDevice } from '@/common/api/machines'
import type { Coordinates, MapMarker } from '@/components/tmap/types'
import { onShow } from '@dcloudio/uni-app'
import { computed, ref, shallowRef, watch } from 'vue'
import { getBeerDeviceList } from '@/common/api/machines'
import { useLoad } from '@/common/hooks/use-load'
import { hasPlace } from '@/common/machines'
import { settings } from '@/common/settings'
import { isUserPlaceKnown, useUserLocation } from '@/common/utils/map'
import { recordsOf } from '@/common/utils/records'
import { $fullLink, $staticPath } from '@/common/utils/tools'

/** A marker's id is its machine's place in the list. One without coordinates has none. */
export function markersOf(machines: BeerDevice[], iconPath: string): MapMarker[] {
  return machines.flatMap((machine, id) => hasPlace(machine)
    ? { id, latitude: Number(machine.btsLat), longitude: Number(machine.btsLgt), iconPath, width: 26, height: 36 }
    : [])
}

/** About ten metres: a map that was centred on a point reports it back with rounding errors. */
const sameSpotDegrees = 1e-4

const isSameSpot = (a: Coordinates, b: Coordinates) => Math.hypot(a.latitude - b.latitude, a.longitude - b.longitude) < sameSpotDegrees

/** The machines around the user, or around where they have moved the map. The list needs no map: it is there when that fails. */
export function useMachineMap() {
  const { latitude, longitude, addressText: city, getUserLocation } = useUserLocation()
  const here = computed(() => ({ latitude: latitude.value, longitude: longitude.value }))
  const centre = shallowRef(here.value)
  const keyword = ref('')

  const { data, page, load } = useLoad(async () => {
    const { rows } = await getBeerDeviceList({ pageSize: 20, pageNum: 1, ...centre.value, keyword: keyword.value })
    return recordsOf(rows)
  }, { when: 'asked' })
  const machines = computed(() => data.value ?? [])

  // A fresh position at first; later the stored one, which the city picker may have changed
  let isFirst = true
  onShow(async () => {
    const before = here.value
    const isFresh = isFirst
    isFirst = false
    await getUserLocation(isFresh)
    if (!isSameSpot(before, here.value))
      centre.value = here.value
    await load()
  })

  function lookAt({ latitude, longitude }: Coordinates) {
    if (isSameSpot({ latitude, longitude }, centre.value))
      return
    centre.value = { latitude, longitude }
    load()
  }

  /** The map asks for its markers once, and takes new ones by the same way. */
  const drawMarkers = shallowRef<(markers: MapMarker[], useStyle: boolean) => void>()
  const picture = () => $fullLink(settings.beerMarkerPicture) || $staticPath('beer/marker.png')
  watch([machines, drawMarkers], () => drawMarkers.value?.(markersOf(machines.value, picture()), false))

  return { here, city, keyword, machines, page, search: load, lookAt, drawMarkers, isAroundUser: () => isUserPlaceKnown() && isSameSpot(centre.value, here.value) }
}
