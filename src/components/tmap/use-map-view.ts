import type { Coordinates, MapInfo, MapMarker, MapPoint, UserGeolocation } from './types'
import { computed, nextTick, onMounted, onUnmounted, ref, shallowRef } from 'vue'
import { $t } from '@/common/messages'
import { settings } from '@/common/settings'
import { getCurrentLocation, getMapKey, mapProvider } from '@/common/utils/map'
import { throttle } from '@/common/utils/throttle'

export interface MapProps {
  /** The map's point: it is centred here, and the pin stands here. */
  longitude: number
  latitude: number
  /** Where the location button leads; to the map's point when absent. */
  userLongitude?: number
  userLatitude?: number
  /** The user is located before the markers are asked for. */
  autoLocation?: boolean
  /** Without the pin, which stays in the middle as the map moves: for a map that shows a place and picks none. */
  noPin?: boolean
}

interface MapPanAnswer { marker?: MapMarker[] }

export interface MapEvents {
  /** The user moved the map. The page may respond with markers that replace all others. */
  mapPan: [centre: Coordinates, reply: (answer?: MapPanAnswer | null) => void]
  /** The map asks for its markers; `useStyle` tells that they name the map's own pictures. */
  getMarkerArray: [reply: (markers: MapMarker[], useStyle?: boolean) => void]
  markerClick: [id: any]
  /** The user was located. The page calls `done` when it has taken the place over. */
  updateLocation: [place: UserGeolocation, done: () => void]
}

type Emit = <Name extends keyof MapEvents>(name: Name, ...values: MapEvents[Name]) => void

/**
 * The page's side of the map. The render module sees only changes of what is bound to it, so a value is emptied before
 * the same one is set again.
 */
export function useMapView(props: MapProps, emit: Emit) {
  const mapInfo = shallowRef<MapInfo | null>(null)
  const mapCenter = shallowRef<MapPoint | null>(null)
  const mapPanOption = shallowRef<MapPanAnswer | null>(null)
  const markerArrayRes = shallowRef<[] | [MapMarker[], boolean]>([])
  const hasInit = ref(false)
  const hasFailed = ref(false)

  const location = computed(() => ({ longitude: props.longitude, latitude: props.latitude }))
  const userLocation = computed(() => ({
    longitude: props.userLongitude || props.longitude,
    latitude: props.userLatitude || props.latitude,
  }))

  async function loadMap() {
    hasFailed.value = false
    mapInfo.value = null
    const key = await getMapKey()
    mapInfo.value = { key, type: mapProvider, host: mapProvider === 'tencent' ? settings.tencentMapScript : settings.googleMapScript, noPin: props.noPin }
  }

  function recentre(centre: MapPoint) {
    mapCenter.value = null
    nextTick(() => mapCenter.value = centre)
  }

  onMounted(() => {
    loadMap()
    uni.$on('updateMapCenter', recentre)
  })
  onUnmounted(() => uni.$off('updateMapCenter', recentre))

  /** What the render module calls, by these names. */
  const called = {
    async getLocation() {
      hasInit.value = false
      const place = await getCurrentLocation($t('nearby.openGPS'), $t('nearby.GPSErr')).catch(() => undefined)
      if (place)
        emit('updateLocation', place, () => nextTick(() => hasInit.value = true))
    },

    getMarkerArray() {
      markerArrayRes.value = []
      emit('getMarkerArray', (markers, useStyle = true) => nextTick(() => markerArrayRes.value = [markers, useStyle]))
    },

    onMapPan: throttle((centre: Coordinates) => {
      mapPanOption.value = null
      emit('mapPan', centre, answer => nextTick(() => mapPanOption.value = answer ?? null))
    }, 1000),

    onMarkerClick: (id: unknown) => emit('markerClick', id),

    onMapFailed: () => void (hasFailed.value = true),
  }

  return { location, userLocation, mapInfo, mapCenter, mapPanOption, markerArrayRes, hasInit, hasFailed, loadMap, ...called }
}
