import { encode } from 'uqr'
import { $fullLink, $staticPath } from '@/common/utils/tools'
// #ifdef H5
import { wholeUrl } from './picture-url.h5'
// #endif

type Context = UniApp.CanvasContext

/** One for all corners, one for the top and one for the bottom, or one for each corner clockwise from the top left. */
type Radius = number | [top: number, bottom: number] | [number, number, number, number]

interface Box { x: number, y: number, width: number, height: number }

interface TextOption {
  x: number
  y: number
  text: string | number
  font?: string
  size?: number
  fillStyle?: string
  align?: 'left' | 'center' | 'right'
  alignItemCenter?: boolean
}

/** Size and local copy of a picture; one on the file host is fetched. */
export async function imageInfo(src: string) {
  const info = await new Promise<UniApp.GetImageInfoSuccessData>((success, fail) => uni.getImageInfo({ src, success, fail }))
  // #ifdef H5
  info.path = wholeUrl(src) // a browser's copy has a URL that leads elsewhere from within a page
  // #endif
  return info
}

/** The local path of a picture; nothing for one that cannot be had. */
export const pathOf = async (src?: string | null) => src ? imageInfo(src).then(({ path }) => path, () => undefined) : undefined

/** The local path of a user's avatar or, where there is none, of the default one. */
export const avatarPath = async (photo?: string | null) => await pathOf($fullLink(photo)) ?? pathOf($staticPath('default-headerImg.png'))

export function drawText(context: Context, { x, y, text, font, size = 14, fillStyle = '#333', align = 'left', alignItemCenter = false }: TextOption) {
  context.setTextAlign(align)
  context.setFontSize(size)
  if (font)
    context.font = font
  context.setFillStyle(fillStyle)
  context.fillText(String(text), x, alignItemCenter ? y + size / 2 : y)
}

function cornersOf(radius: Radius) {
  if (typeof radius === 'number')
    return [radius, radius, radius, radius]
  const [top, bottom] = radius
  return radius.length === 2 ? [top, top, bottom, bottom] : radius
}

export function roundRectPath(context: Context, { x, y, width, height, radius }: Box & { radius: Radius }) {
  const [topLeft, topRight, bottomRight, bottomLeft] = cornersOf(radius)
  if (width <= 0 || height <= 0)
    return context.arc(x, y, topLeft, 0, 2 * Math.PI)
  const right = x + width
  const bottom = y + height
  context.moveTo(x + topLeft, y)
  context.arcTo(right, y, right, bottom, topRight)
  context.arcTo(right, bottom, x, bottom, bottomRight)
  context.arcTo(x, bottom, x, y, bottomLeft)
  context.arcTo(x, y, right, y, topLeft)
}

interface RoundRect extends Box { radius: Radius, strokeStyle?: string, fillStyle?: string, lineWidth?: number }

export function drawRoundRect(context: Context, { strokeStyle = '#fff', fillStyle = '#fff', lineWidth = 1, ...box }: RoundRect) {
  context.beginPath()
  context.setLineWidth(lineWidth)
  roundRectPath(context, box)
  context.setStrokeStyle(strokeStyle)
  context.setFillStyle(fillStyle)
  context.stroke()
  context.fill()
}

interface PictureOption {
  /** Local path. */
  url: string
  x: number
  y: number
  w: number
  h?: number
  fit?: 'cover' | 'contain' | 'none'
  /** Natural size; `fit` needs it. */
  size?: { w: number, h: number }
}

/** Where a picture goes that is fitted to a box: x, y, width, height. */
export function fitPicture({ x, y, w, h = w, fit, size }: Omit<PictureOption, 'url'>): [number, number, number, number] {
  if (!fit || !size)
    return [x, y, w, h]
  const scale = fit === 'none' ? 1 : fit === 'cover' ? Math.max(w / size.w, h / size.h) : Math.min(w / size.w, h / size.h)
  const [width, height] = [size.w * scale, size.h * scale]
  return [x + (w - width) / 2, y + (h - height) / 2, width, height]
}

/** A picture with round corners. */
export function drawRoundedImage(context: Context, { imgOption, ...box }: RoundRect & { imgOption: PictureOption }) {
  context.save()
  drawRoundRect(context, box)
  context.closePath()
  context.clip()
  context.drawImage(imgOption.url, ...fitPicture(imgOption))
  context.restore()
}

/** The QR code of a text: rows of modules, true for a dark one. `level` is the minimum error correction level. */
export function qrModules(text: string, level: 'L' | 'M' | 'Q' | 'H' = 'H') {
  return encode(text, { ecc: level, boostEcc: true, border: 0 }).data
}

interface QrCode { x: number, y: number, size: number, modules: boolean[][], margin?: number }

export function drawQrModules(context: Context, { x, y, size, modules, margin = 0 }: QrCode) {
  const side = size - 2 * margin
  const cell = side / modules.length
  context.fillRect(x, y, size, size)
  context.setFillStyle('#fff')
  context.fillRect(x + margin, y + margin, side, side)
  context.setFillStyle('#000')
  modules.forEach((row, i) => row.forEach((isDark, j) => isDark && context.fillRect(x + margin + j * cell, y + margin + i * cell, cell, cell)))
}
