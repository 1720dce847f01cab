import type { MapPoint, MapProvider, UserGeolocation } from '@/common/utils/map'

export interface Coordinates { latitude: number, longitude: number }

/** Something that a page puts on the map. */
export interface MapMarker extends Coordinates {
  /** Comes back when the marker is tapped. */
  id: unknown
  /** One of the map's own pictures, for markers that name their style. */
  icon?: string
  /** Otherwise the marker's own picture, its size in px, and the point of it that stands on the place: its foot when absent. */
  iconPath?: string
  width?: number
  height?: number
  anchor?: [x: number, y: number]
  callout?: { content?: string }
  title?: string
}

/** What the render module needs to load a provider's map script and draw the map. */
export interface MapInfo { key: string, type: MapProvider, host: string, noPin?: boolean }

export type { MapPoint, UserGeolocation }
