import type { Coordinates, MapInfo, MapMarker, MapPoint } from '../types'
import { DrawnMap } from './drawn-map.browser'
import { loadProvider } from './providers.browser'

/** The component as the view layer knows it. */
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

const views = new WeakMap<Element, MapView>()

function viewOf({ $el }: Owner) {
  let view = views.get($el)
  if (!view)
    views.set($el, view = {})
  return view
}

/** What a changed value is handed over with. The module's own `this` knows its component too late. */
type Change<Value> = [value: Value, previous: Value | undefined, owner: Owner]

/**
 * Draws the map. On a phone it runs in the page's web view, while the component runs in the app's script layer: they
 * meet through the values that the component's template binds, and through the methods that are called here by name.
 */
export default {
  methods: {
    onLocation(...[location, , owner]: Change<Coordinates>) {
      const view = viewOf(owner)
      view.location = location
      view.map?.moveTo(location)
    },

    onUserLocation(...[userLocation, , owner]: Change<Coordinates>) {
      viewOf(owner).userLocation = userLocation
    },

    onAutoLocation(...[autoLocation, , owner]: Change<boolean>) {
      viewOf(owner).autoLocation = autoLocation
    },

    onHasInit(...[, , owner]: Change<boolean>) {
      if (viewOf(owner).map)
        owner.callMethod('getMarkerArray')
    },

    async onMapInfo(...[info, , owner]: Change<MapInfo | null>) {
      if (!info)
        return
      const provider = await loadProvider(info).catch(() => owner.callMethod('onMapFailed'))
      if (!provider)
        return
      const view = viewOf(owner)
      view.map = new DrawnMap(owner.$el.querySelector('#components-app-map')!, provider, view.location!, {
        onPan: centre => owner.callMethod('onMapPan', centre),
        onMarker: id => owner.callMethod('onMarkerClick', id),
        userLocation: () => view.userLocation!,
      })
      if (info.noPin)
        view.map.hidePin()
      owner.callMethod(view.autoLocation ? 'getLocation' : 'getMarkerArray')
    },

    onMapCenter(...[centre, , owner]: Change<MapPoint | null>) {
      if (centre)
        viewOf(owner).map?.recentre(centre)
    },

    onMapPanOption(...[option, , owner]: Change<{ marker?: MapMarker[] } | null>) {
      if (option?.marker)
        viewOf(owner).map?.drawMarkers(option.marker, false)
    },

    onMarkers(...[[markers, useStyle], , owner]: Change<[MapMarker[]?, boolean?]>) {
      if (markers)
        viewOf(owner).map?.drawMarkers(markers, useStyle!)
    },
  },
}
