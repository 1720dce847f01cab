import type { Coordinates, MapMarker, MapPoint } from '../types'
import type { Picture } from './config'
import type { Provider } from './providers.browser'
import { mapViewConfig } from './config'
import { fileUrl } from './providers.browser'

const { option, markerStyle, pin, locationControl } = mapViewConfig

interface Listeners {
  /** The map came to rest somewhere else. */
  onPan: (centre: Coordinates) => void
  onMarker: (id: unknown) => void
  /** Where the location button leads. */
  userLocation: () => Coordinates
}

function isSame(one: MapPoint, other: MapPoint) {
  return Math.abs(one.lat - other.lat) < 1e-6 && Math.abs(one.lng - other.lng) < 1e-6
}

/** A map of either provider with its pin, its markers and the button that leads back to the user. */
export class DrawnMap {
  private map: any
  private pin: any
  private drawn: { setMap: (map: null) => void }[] = []
  /** Where the app itself moved the map to: no pan of the user's. */
  private quietCentre?: MapPoint
  private settling?: ReturnType<typeof setTimeout>

  constructor(element: Element, private provider: Provider, location: Coordinates, private listeners: Listeners) {
    const { maps, bare, icon } = provider
    const center = this.position(location)
    this.map = new maps.Map(element, { center, ...option, ...bare })
    this.pin = new maps.Marker({ map: this.map, position: center, icon: icon(pin.style) })
    this.addLocationControl()
    maps.event.addListener(this.map, 'center_changed', () => {
      this.pin.setPosition(this.map.getCenter())
      clearTimeout(this.settling)
      this.settling = setTimeout(() => this.reportPan(), pin.debounceTime)
    })
  }

  hidePin() {
    this.pin.setMap(null)
  }

  /** Centres the map as if the user had moved it. */
  moveTo(location: Coordinates) {
    this.centreOn(this.position(location))
  }

  /** Centres the map and tells nobody. */
  recentre(point: MapPoint) {
    this.quietCentre = point
    this.centreOn(new this.provider.maps.LatLng(point.lat, point.lng))
  }

  /** Replaces all markers and their labels. Markers bring their own pictures, or name one of the map's. */
  drawMarkers(markers: MapMarker[], useStyle: boolean) {
    this.drawn.splice(0).forEach(shape => shape.setMap(null))
    const { maps, icon, label } = this.provider
    for (const marker of markers) {
      const position = this.position(marker)
      const picture = useStyle ? markerStyle[marker.icon!] ?? markerStyle.tagging : ownPicture(marker)
      const shapes = [new maps.Marker({ map: this.map, position, icon: picture.image ? icon(picture) : undefined })]
      const text = marker.callout?.content || marker.title
      if (text)
        shapes.push(label(this.map, position, text, picture.anchor[1] + 4))
      shapes.forEach(shape => maps.event.addListener(shape, 'click', () => this.listeners.onMarker(marker.id)))
      this.drawn.push(...shapes)
    }
  }

  private position({ latitude, longitude }: Coordinates) {
    return new this.provider.maps.LatLng(Number(latitude), Number(longitude))
  }

  private centreOn(position: unknown) {
    this.map.setCenter(position)
    this.pin.setPosition(position)
  }

  private reportPan() {
    const centre = this.provider.pointOf(this.map.getCenter())
    const isQuiet = this.quietCentre && isSame(centre, this.quietCentre)
    this.quietCentre = undefined
    if (!isQuiet)
      this.listeners.onPan({ latitude: centre.lat, longitude: centre.lng })
  }

  private addLocationControl() {
    const control = Object.assign(document.createElement('div'), { index: 1 })
    control.style.cssText = 'padding-right:20px'
    const image = document.createElement('img')
    Object.assign(image, { src: fileUrl(locationControl.image), alt: '我的位置', width: locationControl.width, height: locationControl.height })
    const button = document.createElement('div')
    button.append(image)
    button.addEventListener('click', () => this.map.panTo(this.position(this.listeners.userLocation())))
    control.append(button)
    this.map.controls[this.provider.maps.ControlPosition.RIGHT_BOTTOM].push(control)
  }
}

function ownPicture({ iconPath = '', width = 0, height = 0, anchor = [width / 2, height] }: MapMarker): Picture {
  return { image: iconPath, width, height, anchor }
}
