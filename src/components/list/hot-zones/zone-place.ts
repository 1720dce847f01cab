import type { LayoutLink } from '@/common/api/layout'

/** A part of a picture that can be tapped, as the page editor measured it on its own drawing of the picture. */
export interface HotZone { left: number, top: number, width: number, height: number, link?: LayoutLink }

/** Width and height of the editor's drawing. */
export type ZoneFrame = readonly [width: number, height: number]

const share = (size: unknown, whole: number) => `${((Number(size) || 0) / whole * 100).toFixed(2)}%`

/** Where a zone lies on the picture, however large that is drawn. */
export const zonePlace = ({ left, top, width, height }: HotZone, [frameWidth, frameHeight]: ZoneFrame) => ({
  left: share(left, frameWidth),
  top: share(top, frameHeight),
  width: share(width, frameWidth),
  height: share(height, frameHeight),
})
