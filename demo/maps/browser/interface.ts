/** The part of the provider's script interface that the app's maps use, for the town of the demo tenant. */
import type { Spot } from '../ground'
import { toPoint, toSpot } from '../ground'
import { watchGestures } from './gestures'
import { drawTown } from './town-drawing'
import '../../../src/common/old-engines'

/**
 * Holds degrees. The map works in metres, so positions are converted with toSpot on the way in and
 * with toPoint on the way out.
 */
class LatLng {
  constructor(readonly lat: number, readonly lng: number) {}
  getLat = () => this.lat
  getLng = () => this.lng
}

class Size {
  constructor(readonly width: number, readonly height: number) {}
}

class Point {
  constructor(readonly x: number, readonly y: number) {}
}

/**
 * Marker reads only url, scaleSize and anchor. Without a scaleSize the image is shown at size.
 */
class MarkerImage {
  constructor(readonly url: string, readonly size: Size, readonly origin: Point, readonly anchor: Point, readonly scaleSize = size) {}
}

/**
 * The weak keys let a map or overlay be collected together with its listeners.
 */
const listeners = new WeakMap<object, Record<string, (() => void)[]>>()

const event = {
  addListener(target: object, name: string, listener: () => void) {
    const known = listeners.get(target) ?? {}
    // A new array is made each time, so a listener added while an event is being triggered waits
    // for the next one.
    known[name] = [...known[name] ?? [], listener]
    listeners.set(target, known)
  },
  trigger: (target: object, name: string) => listeners.get(target)?.[name]?.forEach(listener => listener()),
}

/**
 * The map's controls and ControlPosition are both built from these keys, so a new corner needs
 * only an entry here.
 */
const corners = {
  TOP_CENTER: 'top:0;left:50%',
  BOTTOM_RIGHT: 'bottom:0;right:0',
  RIGHT_BOTTOM: 'bottom:24px;right:0',
}

type Corner = keyof typeof corners

interface MapOptions { center: LatLng, zoom?: number, minZoom?: number, maxZoom?: number }

/**
 * The state is a centre in metres and a zoom level. Dragging, zooming, gliding and setCenter all
 * end in move, which asks for a redraw, and the redraw also puts the overlays in place.
 */
class TownMap {
  private canvas = document.createElement('canvas')
  private overlays = new Set<Overlay>()
  private centre: Spot
  private zoom: number
  /**
   * The ids of the pending frames are kept apart, so stopping a glide does not cancel a redraw.
   */
  private drawing = 0
  private gliding = 0
  readonly layer = document.createElement('div')
  readonly controls: Record<string, { push: (control: HTMLElement) => void }>

  constructor(private element: HTMLElement, { center, zoom = 15, minZoom = 13, maxZoom = 18 }: MapOptions) {
    this.centre = toSpot(center)
    this.zoom = zoom
    // The layer comes after the canvas, so overlays lie above the drawing.
    element.replaceChildren(this.canvas, this.layer)
    // The leading semicolon closes whatever style the element already had. Overlays and controls
    // are positioned against this element, and touch-action leaves finger moves to the gesture
    // code.
    element.style.cssText += ';position:relative;overflow:hidden;touch-action:none;user-select:none;-webkit-user-select:none'
    this.canvas.style.cssText = 'display:block;width:100%;height:100%'
    this.controls = Object.fromEntries(Object.keys(corners).map(corner => [corner, {
      push: (control: HTMLElement) => {
        control.style.cssText += `;position:absolute;${corners[corner as Corner]}`
        element.append(control)
      },
    }]))
    watchGestures(element, {
      touch: () => cancelAnimationFrame(this.gliding),
      // The town follows the finger, so the centre moves the other way; dividing by the scale
      // turns pixels into metres.
      drag: (x, y) => this.move({ x: this.centre.x - x / this.scale, y: this.centre.y - y / this.scale }),
      zoom: (factor, x, y) => {
        const before = this.scale
        // A factor of 2 is one zoom step. The level is clamped first, so the shift below uses the
        // scale that is really reached.
        this.zoom = Math.min(maxZoom, Math.max(minZoom, this.zoom + Math.log2(factor)))
        const [offX, offY] = [x - element.clientWidth / 2, y - element.clientHeight / 2]
        // Keeps the spot under the pointer still. For a pointer 100 pixels right of the middle and
        // a scale going from 0.2 to 0.4, the centre moves 500 - 250 = 250 metres to the right.
        this.move({
          x: this.centre.x + offX / before - offX / this.scale,
          y: this.centre.y + offY / before - offY / this.scale,
        })
      },
    })
    // The observer also reports once when it starts on an element that has a size, and that gives
    // the first drawing.
    new ResizeObserver(() => this.draw()).observe(element)
  }

  getCenter() {
    const { lat, lng } = toPoint(this.centre)
    return new LatLng(lat, lng)
  }

  setCenter(point: LatLng) {
    // Without this the next frame of a running glide would pull the map away again.
    cancelAnimationFrame(this.gliding)
    this.move(toSpot(point))
  }

  /** Glides there. */
  panTo(point: LatLng) {
    const [from, to, start] = [this.centre, toSpot(point), performance.now()]
    const step = (now: number) => {
      const part = Math.min(1, (now - start) / 350)
      // Fast at first, slow at the end: after half the time 0.875 of the way is done.
      const eased = 1 - (1 - part) ** 3
      this.move({ x: from.x + (to.x - from.x) * eased, y: from.y + (to.y - from.y) * eased })
      if (part < 1)
        this.gliding = requestAnimationFrame(step)
    }
    cancelAnimationFrame(this.gliding)
    this.gliding = requestAnimationFrame(step)
  }

  add(overlay: Overlay) {
    this.overlays.add(overlay)
    this.layer.append(overlay.element)
    this.place(overlay)
  }

  remove(overlay: Overlay) {
    this.overlays.delete(overlay)
    overlay.element.remove()
  }

  place({ element, spot }: Overlay) {
    // A spot 100 metres right of the centre, at a scale of 0.2 on an element 300 pixels wide,
    // lands at 20 + 150 = 170 pixels.
    const x = (spot.x - this.centre.x) * this.scale + this.element.clientWidth / 2
    const y = (spot.y - this.centre.y) * this.scale + this.element.clientHeight / 2
    element.style.left = `${x}px`
    element.style.top = `${y}px`
  }

  /** Pixels for one metre: a world of 256 pixels, doubled with each step. */
  private get scale() {
    // Zoom 15 gives about 0.24 pixels for a metre, zoom 16 twice that.
    return 2 ** this.zoom / 138_100
  }

  private move(centre: Spot) {
    this.centre = centre
    this.draw()
    // Listeners run at once and can read the new centre, while the picture follows in the next
    // frame.
    event.trigger(this, 'center_changed')
  }

  private draw() {
    // Several moves within one frame end in a single drawing.
    cancelAnimationFrame(this.drawing)
    this.drawing = requestAnimationFrame(() => {
      const { clientWidth: width, clientHeight: height } = this.element
      const density = window.devicePixelRatio
      // Setting a canvas's size clears it and resets its context, so it is done only when the size
      // has changed.
      if (this.canvas.width !== Math.round(width * density) || this.canvas.height !== Math.round(height * density))
        Object.assign(this.canvas, { width: Math.round(width * density), height: Math.round(height * density) })
      const context = this.canvas.getContext('2d')!
      // Lets drawTown count in CSS pixels whatever the density of the screen.
      context.setTransform(density, 0, 0, density, 0, 0)
      drawTown(context, { centre: this.centre, scale: this.scale, width, height })
      this.overlays.forEach(overlay => this.place(overlay))
    })
  }
}

interface OverlayOptions { map: TownMap, position: LatLng }

/** Something that stands on the map and moves with it. */
class Overlay {
  readonly element = document.createElement('div')
  spot: Spot
  private map: TownMap | null

  constructor({ map, position }: OverlayOptions) {
    this.map = map
    // The spot must be known before map.add, which places the overlay immediately.
    this.spot = toSpot(position)
    this.element.style.position = 'absolute'
    this.element.addEventListener('click', () => event.trigger(this, 'click'))
    map.add(this)
  }

  setPosition(position: LatLng) {
    this.spot = toSpot(position)
    // Off the map only the spot is stored, and add uses it later.
    this.map?.place(this)
  }

  setMap(map: TownMap | null) {
    this.map?.remove(this)
    this.map = map
    map?.add(this)
  }
}

class Marker extends Overlay {
  constructor(options: OverlayOptions & { icon?: MarkerImage }) {
    super(options)
    const { url = '', scaleSize = new Size(0, 0), anchor = new Point(0, 0) } = options.icon ?? {}
    const image = Object.assign(document.createElement('img'), { src: url, alt: '', draggable: false })
    // Negative margins bring the anchor onto the spot: an anchor of 16, 32 shifts the image 16
    // pixels left and 32 up.
    image.style.cssText = `display:block;width:${scaleSize.width}px;height:${scaleSize.height}px;margin:${-anchor.y}px 0 0 ${-anchor.x}px`
    this.element.append(image)
  }
}

class Label extends Overlay {
  constructor({ content, offset, style, ...options }: OverlayOptions & { content: string, offset?: Size, style?: object }) {
    super(options)
    this.element.innerHTML = content
    // The caller's style comes last and may replace the background and the margin.
    Object.assign(this.element.style, { background: '#fff', margin: `${offset?.height ?? 0}px 0 0 ${offset?.width ?? 0}px` }, style)
  }
}

const ControlPosition = Object.fromEntries(Object.keys(corners).map(corner => [corner, corner]))

Object.assign(window, { qq: { maps: { LatLng, Size, Point, MarkerImage, Map: TownMap, Marker, Label, ControlPosition, event } } })

/**
 * currentScript is set only while the script first runs, so it has to be read here and not in a
 * later callback.
 */
const { src } = document.currentScript as HTMLScriptElement
const callback = new URL(src).searchParams.get('callback')
// The callback comes last because the page may use the global set above straight away.
if (callback)
  (window as any)[callback]()
