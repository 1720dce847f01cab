import { encode } from 'uqr'

/** A QR code as a picture that stays sharp at any size. */
export function qrPicture(text: string) {
  const { data, size } = encode(text, { border: 0 })
  /** The dark modules that stand side by side in a row are one rectangle. */
  const rectangles = (row: boolean[], y: number) =>
    [...row.map(Number).join('').matchAll(/1+/g)].map(({ index, 0: run }) => `M${index} ${y}h${run.length}v1h-${run.length}z`)
  const path = `<path d="${data.flatMap(rectangles).join('')}"/>`
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${size} ${size}" shape-rendering="crispEdges">${path}</svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}
