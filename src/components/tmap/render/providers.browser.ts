import type { MapInfo, MapPoint } from '../types'
import type { Picture } from './config'

/** A provider's script interface. Neither provider's is typed here; the two are nearly the same. */
type Maps = any

/** Where the interfaces of the two differ. */
export interface Provider {
  maps: Maps
  pointOf: (position: any) => MapPoint
  icon: (picture: Picture) => unknown
  /** Writes a text that many pixels above a position. */
  label: (map: unknown, position: unknown, text: string, above: number) => { setMap: (map: null) => void }
  /** What a map is created with, to be without the provider's own buttons. */
  bare: object
}

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', '\'': '&#39;' }
const escapeHtml = (text: string) => text.replace(/[&<>"']/g, character => escapes[character])

/** Packaged files lie beside the page, which stands at no host's root: on a phone it is a file. */
export const fileUrl = (path: string) => path.replace(/^\//, '')

function sizes(maps: Maps, { width, height, anchor }: Picture) {
  return { size: new maps.Size(width, height), origin: new maps.Point(0, 0), anchor: new maps.Point(...anchor) }
}

function tencent(maps: Maps): Provider {
  return {
    maps,
    pointOf: position => ({ lat: position.getLat(), lng: position.getLng() }),
    icon(picture) {
      const { size, origin, anchor } = sizes(maps, picture)
      return new maps.MarkerImage(fileUrl(picture.image), size, origin, anchor, size)
    },
    label: (map, position, text, above) => new maps.Label({
      map,
      position,
      content: escapeHtml(text), // the provider takes it for HTML
      offset: new maps.Size(0, -above),
      style: {
        transform: 'translate(-50%, -100%)',
        border: 'none',
        borderRadius: '6px',
        padding: '4px 8px',
        fontSize: '12px',
        color: '#333',
        whiteSpace: 'nowrap',
        boxShadow: '0 1px 4px rgba(0, 0, 0, .2)',
      },
    }),
    bare: {
      scaleControl: false,
      zoomControl: false,
      panControl: false,
      mapTypeControlOptions: { mapTypeIds: [], position: maps.ControlPosition.TOP_CENTER },
    },
  }
}

function google(maps: Maps): Provider {
  return {
    maps,
    pointOf: position => ({ lat: position.lat(), lng: position.lng() }),
    icon(picture) {
      const { size, ...points } = sizes(maps, picture)
      return { url: fileUrl(picture.image), size, scaledSize: size, ...points }
    },
    // Google writes texts only on markers: this one has no picture of its own
    label: (map, position, text, above) => new maps.Marker({
      map,
      position,
      icon: { path: 'M0 0', labelOrigin: new maps.Point(0, -above) },
      label: { text, fontSize: '12px' },
    }),
    bare: { scaleControl: false, zoomControl: false, mapTypeControl: false, streetViewControl: false, rotateControl: false, fullscreenControl: false },
  }
}

const scripts = {
  tencent: {
    callback: 'tMapInit',
    address: '/api/js?v=2.exp',
    loaded: () => (window as any).qq?.maps?.LatLng && tencent((window as any).qq.maps),
  },
  google: {
    callback: 'gMapInit',
    address: '/maps/api/js?libraries=&v=weekly',
    loaded: () => (window as any).google?.maps && google((window as any).google.maps),
  },
}

const loading = new Map<string, Promise<void>>()

/** Loads the script once for all maps of this document. A failed load can be tried again. */
export async function loadProvider({ type, host, key }: MapInfo): Promise<Provider> {
  const { callback, address, loaded } = scripts[type]
  if (!loaded()) {
    if (!loading.has(type)) {
      loading.set(type, new Promise<void>((resolve, reject) => {
        (window as any)[callback] = resolve
        const script = document.createElement('script')
        script.src = `${host}${address}&key=${encodeURIComponent(key)}&callback=${callback}`
        script.onerror = () => {
          script.remove()
          reject(new Error('no map script'))
        }
        document.head.append(script)
      }).finally(() => loading.delete(type)))
    }
    await loading.get(type)
  }
  return loaded()
}
