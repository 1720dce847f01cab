interface Gestures {
  drag: (x: number, y: number) => void
  /** Closer when above 1; the given point of the element stays where it is. */
  zoom: (factor: number, x: number, y: number) => void
  /** A finger came down: whatever moves by itself stops. */
  touch: () => void
}

/** How far a finger may slip, in pixels, and still tap. */
const slack = 3

/** Dragging with a finger or the mouse, with a swing at its end; pinching; the wheel; a double tap. */
export function watchGestures(element: HTMLElement, { drag, zoom, touch }: Gestures) {
  const fingers = new Map<number, { x: number, y: number }>()
  let speed = { x: 0, y: 0 }
  let lastMove = 0
  let travel = 0

  const place = ({ clientX, clientY }: MouseEvent) => {
    const { left, top } = element.getBoundingClientRect()
    return { x: clientX - left, y: clientY - top }
  }
  const middle = () => {
    const all = [...fingers.values()]
    const x = all.reduce((sum, finger) => sum + finger.x, 0) / all.length
    const y = all.reduce((sum, finger) => sum + finger.y, 0) / all.length
    return { x, y, spread: all.length > 1 ? Math.hypot(all[0].x - all[1].x, all[0].y - all[1].y) : 0 }
  }

  element.addEventListener('pointerdown', (event) => {
    touch()
    fingers.set(event.pointerId, place(event))
    speed = { x: 0, y: 0 }
    travel = 0
  })

  element.addEventListener('pointermove', (event) => {
    if (!fingers.has(event.pointerId))
      return
    const before = middle()
    fingers.set(event.pointerId, place(event))
    const after = middle()
    const [x, y] = [after.x - before.x, after.y - before.y]
    travel += Math.hypot(x, y)
    if (travel > slack)
      fingers.forEach((_, id) => element.setPointerCapture(id)) // a finger may leave the map and still hold it
    drag(x, y)
    if (before.spread && after.spread)
      zoom(after.spread / before.spread, after.x, after.y)
    const time = Math.max(event.timeStamp - lastMove, 1)
    lastMove = event.timeStamp
    speed = { x: x / time, y: y / time }
  })

  function swing() {
    if (fingers.size || Math.hypot(speed.x, speed.y) < 0.03)
      return
    drag(speed.x * 16, speed.y * 16)
    speed = { x: speed.x * 0.93, y: speed.y * 0.93 }
    requestAnimationFrame(swing)
  }
  const lift = (event: PointerEvent) => {
    if (!fingers.delete(event.pointerId) || fingers.size)
      return
    if (event.timeStamp - lastMove < 60)
      swing()
  }
  element.addEventListener('pointerup', lift)
  element.addEventListener('pointercancel', lift)

  // A drag that ends on a marker is no tap on it
  element.addEventListener('click', event => travel > slack && event.stopPropagation(), true)
  element.addEventListener('dblclick', event => zoom(2, place(event).x, place(event).y))
  element.addEventListener('wheel', (event) => {
    event.preventDefault()
    zoom(2 ** (-event.deltaY / 300), place(event).x, place(event).y)
  }, { passive: false })
}
