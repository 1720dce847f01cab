/** Width and height, or one for both. */
export type BoxSize = string | [width: string, height?: string]

export function boxSize(size: BoxSize | undefined, mode?: string) {
  if (!size)
    return {}
  const [width, height = width] = [size].flat()
  // These modes let the picture decide its other side.
  return { width: mode === 'heightFix' ? undefined : width, height: mode === 'widthFix' ? undefined : height }
}
