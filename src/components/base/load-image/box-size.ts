/** Width and height, or one for both. */
export type BoxSize = string | [width: string, height?: string]

/** The style of a box of this size. Two modes let the picture decide its other side. */
export function boxSize(size?: BoxSize, mode?: string) {
  const [width, height = width] = [size ?? []].flat()
  return { width: mode === 'heightFix' ? 'auto' : width, height: mode === 'widthFix' ? 'auto' : height }
}
