import type { Coordinates, MapInfo, MapMarker, MapPoint } from '../types'
import { DrawnMap } from './drawn-map.browser'
import { loadProvider } from './providers.browser'

/** The component that this module belongs to, as the view layer knows it. */
interface Owner {
  $el: Element
  callMethod: (name: string, value?: unknown) => void
}

interface MapView {
  map?: DrawnMap
  location?: Coordinates
  userLocation?: Coordinates
  autoLocation?: boolean
}

/** Kept beside the modules and not in them: the runtime would make a map observable, and slow. */
const views = new WeakMap<object, MapView>()

interface Module { $ownerInstance: Owner }

function viewOf(module: Module) {
  const { $el } = module.$ownerInstance
  let view = views.get($el)
  if (!view)
    views.set($el, view = {})
  return view
}

/**
 * Draws the map. On a phone it runs in the page's web view, while the component runs in the app's script layer: they
 * meet through the values that the component's template binds, and through the methods that are called here by name.
 */
export default {
  methods: {
    onLocation(this: Module, location: Coordinates) {
      const view = viewOf(this)
      view.location = location
      view.map?.moveTo(location)
    },

    onUserLocation(this: Module, userLocation: Coordinates) {
      viewOf(this).userLocation = userLocation
    },

    onAutoLocation(this: Module, autoLocation: boolean) {
      viewOf(this).autoLocation = autoLocation
    },

    onHasInit(this: Module) {
      if (viewOf(this).map)
        this.$ownerInstance.callMethod('getMarkerArray')
    },

    async onMapInfo(this: Module, info: MapInfo | null) {
      if (!info)
        return
      const view = viewOf(this)
      const { $el, callMethod } = this.$ownerInstance
      const call = callMethod.bind(this.$ownerInstance)
      try {
        const provider = await loadProvider(info)
        view.map = new DrawnMap($el.querySelector('#components-app-map') ?? $el, provider, view.location!, {
          onPan: centre => call('onMapPan', centre),
          onMarker: id => call('onMarkerClick', id),
          userLocation: () => view.userLocation!,
        })
      }
      catch {
        return call('onMapFailed')
      }
      call(view.autoLocation ? 'getLocation' : 'getMarkerArray')
    },

    onMapCenter(this: Module, centre: MapPoint | null) {
      if (centre)
        viewOf(this).map?.recentre(centre)
    },

    onMapPanOption(this: Module, option: { marker?: MapMarker[] } | null) {
      if (option?.marker)
        viewOf(this).map?.drawMarkers(option.marker, false)
    },

    onMarkers(this: Module, [markers, useStyle]: [MapMarker[]?, boolean?]) {
      if (markers)
        viewOf(this).map?.drawMarkers(markers, useStyle!)
    },
  },
}
