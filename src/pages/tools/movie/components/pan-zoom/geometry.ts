export interface Point { x: number, y: number }
interface Size { width: number, height: number }

/** Where the content's top left corner stands in its area, and how large it is drawn. */
export interface Placement extends Point { scale: number }

/** The content at scale 1, how it starts, and how far it zooms. */
export interface Content extends Size {
  start: Placement
  minScale: number
  maxScale: number
  /** Content below this scale is too small for a finger: its first tap zooms in to it, and the next one reaches the content. */
  tapScale: number
}

const between = (value: number, one: number, other: number) => Math.min(Math.max(value, Math.min(one, other)), Math.max(one, other))

/**
 * The point of the content that was at `from` comes to `to`, while the scale grows by `factor`. Content that is smaller
 * than its area stays inside it; larger content keeps covering it.
 */
export function moved(now: Placement, { from, to, factor }: { from: Point, to: Point, factor: number }, content: Content, area: Size): Placement {
  const scale = between(now.scale * factor, content.minScale, content.maxScale)
  const growth = scale / now.scale
  return {
    scale,
    x: between(to.x - (from.x - now.x) * growth, 0, area.width - content.width * scale),
    y: between(to.y - (from.y - now.y) * growth, 0, area.height - content.height * scale),
  }
}
