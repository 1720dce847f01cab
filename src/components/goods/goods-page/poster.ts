import { drawLinkCode, drawText, imageInfo, wrapCanvasText } from '@/common/hooks/use-canvas'

interface GoodsPoster { name: string, price: number | string, unit: string, link: string, logo?: string }

export const posterSize = { width: 290, height: 390 }

const nameWidth = 150
const red = '#F5222D'

/** The two lines that a name may take. */
export function nameLines(context: Pick<UniApp.CanvasContext, 'measureText'>, name: string) {
  const { row: [first = '', second, more] } = wrapCanvasText(context, { w: nameWidth, text: name })
  return [first, more === undefined ? second : `${second.slice(0, -2)}...`].filter(Boolean)
}

/** Price, name and QR code, below the goods' picture. */
export async function drawGoodsPoster(context: UniApp.CanvasContext, { name, price, unit, link, logo }: GoodsPoster) {
  drawText(context, { x: 20, y: 322, text: unit, size: 12, fillStyle: red, font: 'normal bold 12px sans-serif' })
  const signWidth = context.measureText(unit).width
  drawText(context, { x: 22 + signWidth, y: 322, text: price, size: 22, fillStyle: red, font: 'normal bold 22px sans-serif' })

  const font = 'normal bold 14px sans-serif'
  context.setFontSize(14)
  context.font = font
  nameLines(context, name).forEach((text, i) => drawText(context, { x: 20, y: 350 + 20 * i, text, font }))

  if (logo) {
    const picture = await imageInfo(logo).catch(() => undefined)
    if (picture)
      context.drawImage(picture.path, 228, 20, 45, Math.floor(45 * picture.height / picture.width))
  }

  drawLinkCode(context, { link, x: 190, y: 298, size: 84 })
}
