export type MapProvider = 'tencent' | 'google'

export interface MapPoint { lat: number, lng: number }

export interface Fix { latitude: number, longitude: number }

export interface PlaceNames { district: string, city: string, province: string }

export const noNames: PlaceNames = { district: '', city: '', province: '' }

/** Where the shopper is, as storage keeps it under "userGeolocation". */
export interface UserGeolocation {
  address_component: PlaceNames
  latitude: number
  longitude: number
  address: string
  /** The phone has said so. Else it is a chosen city, or the shop's default point. */
  isMeasured?: true
}

/** One found place. Every row has all of these names, whichever provider found it. */
export interface MapPlace {
  id?: string
  title: string
  name: string
  vicinity: string
  address: string
  formatted_address: string
  location: MapPoint
  geometry: { location: MapPoint }
}

export interface City { id: string, fullname: string, location: MapPoint }

export interface CityGroup { letter: string, data: City[] }

export interface NearbyQuery { latitude: number, longitude: number, keyword?: string }

export interface SuggestionQuery { latitude?: number, longitude?: number, keyword?: string, page_index?: number }
