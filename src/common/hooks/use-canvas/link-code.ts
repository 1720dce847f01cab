import { drawQrModules, drawRoundRect, qrModules } from './drawing'

/**
 * The QR code of a link, in a frame of `size` pixels. Few modules of whole pixels: a fine or blurred code cannot be
 * scanned off another phone's screen.
 */
export function drawLinkCode(context: UniApp.CanvasContext, { link, x, y, size }: { link: string, x: number, y: number, size: number }) {
  const modules = qrModules(link, 'L')
  const density = uni.getSystemInfoSync().pixelRatio || 1
  const drawn = Math.floor(size * density / modules.length) * modules.length / density
  const at = (place: number) => Math.round((place + (size - drawn) / 2) * density) / density
  context.setFillStyle('#fff')
  context.fillRect(x - 4, y - 4, size + 8, size + 8)
  drawRoundRect(context, { x: x - 4, y: y - 4, width: size + 8, height: size + 8, radius: 0, lineWidth: 1, strokeStyle: '#E7E7E7' })
  drawQrModules(context, { x: at(x), y: at(y), size: drawn, modules })
}
