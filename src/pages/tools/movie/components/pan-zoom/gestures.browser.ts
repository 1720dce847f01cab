import type { Content, Placement, Point } from './geometry'
import { moved } from './geometry'

/** A finger that moves no further than this still taps. */
const tapSlopPx = 8

/** Lets fingers, the mouse and its wheel move the one child of an area. Gives the function that starts it over with new content. */
function listen(area: HTMLElement) {
  const pointers = new Map<number, Point>()
  let content: Content
  let placement: Placement
  let isDragging = false
  let isMouse = false

  function place(next: Placement, transition = '') {
    placement = next
    const transform = `translate(${next.x}px, ${next.y}px) scale(${next.scale})`
    Object.assign(area.querySelector<HTMLElement>('.pan-zoom-content')!.style, { transform, transition })
  }

  function move(from: Point, to: Point, factor: number, transition?: string) {
    const box = area.getBoundingClientRect()
    const inArea = ({ x, y }: Point) => ({ x: x - box.left, y: y - box.top })
    place(moved(placement, { from: inArea(from), to: inArea(to), factor }, content, box), transition)
  }

  const pointOf = ({ clientX, clientY }: MouseEvent) => ({ x: clientX, y: clientY })
  const apart = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y)
  const middle = (one: Point, other: Point) => ({ x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 })

  function follow(event: PointerEvent) {
    const [from, to] = [pointers.get(event.pointerId), pointOf(event)]
    if (!from || (!isDragging && apart(from, to) <= tapSlopPx))
      return
    isDragging = true
    const other = [...pointers.values()].find(point => point !== from)
    pointers.set(event.pointerId, to)
    if (other)
      move(middle(from, other), middle(to, other), apart(to, other) / apart(from, other) || 1)
    else
      move(from, to, 1)
  }

  // A mouse may be let go outside of the area
  const whileDown = { pointermove: follow, pointerup: release, pointercancel: release }
  const hear = (method: 'addEventListener' | 'removeEventListener') =>
    Object.entries(whileDown).forEach(([type, listener]) => document[method](type, listener as EventListener))

  function release({ pointerId }: PointerEvent) {
    pointers.delete(pointerId)
    if (!pointers.size)
      hear('removeEventListener')
  }

  area.addEventListener('pointerdown', (event) => {
    if (event.button)
      return
    if (event.isPrimary)
      pointers.clear() // the system may have kept the end of an earlier touch to itself
    isMouse = event.pointerType === 'mouse'
    isDragging = pointers.size > 0
    pointers.set(event.pointerId, pointOf(event))
    hear('addEventListener')
  })
  area.addEventListener('click', (event) => {
    const isTooSmall = !isMouse && placement.scale < content.tapScale
    // The content moves with a mouse, so a drag ends as a click on what it began on
    if (isDragging || isTooSmall)
      event.stopPropagation()
    if (!isDragging && isTooSmall)
      move(pointOf(event), pointOf(event), content.tapScale / placement.scale, 'transform 0.2s')
  }, { capture: true })
  area.addEventListener('wheel', (event) => {
    event.preventDefault()
    move(pointOf(event), pointOf(event), Math.exp(-event.deltaY / 400))
  }, { passive: false })

  return (next: Content) => {
    content = next
    place(next.start)
  }
}

const areas = new WeakMap<HTMLElement, ReturnType<typeof listen>>()

export default {
  methods: {
    onContent(content: Content | undefined, _previous: unknown, { $el: area }: { $el: HTMLElement }) {
      if (!content)
        return
      if (!areas.has(area))
        areas.set(area, listen(area))
      areas.get(area)!(content)
    },
  },
}
