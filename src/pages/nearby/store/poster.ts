import { drawLinkCode, drawText, imageInfo } from '@/common/hooks/use-canvas'

export const posterSize = { width: 290, height: 447 }

const nameWidth = 72

/** A long name ends in dots. Widths are those of the canvas's own small font. */
export function shortName(context: Pick<UniApp.CanvasContext, 'measureText'>, name: string) {
  if (context.measureText(name).width <= nameWidth)
    return name
  const characters = Array.from(name)
  const tooMany = characters.findIndex((_, i) => context.measureText(characters.slice(0, i).join('')).width >= nameWidth)
  return tooMany < 0 ? name : `${characters.slice(0, tooMany - 2).join('')}...`
}

/** Logo, name, what to do with the poster, and the QR code. */
export async function drawStorePoster(context: UniApp.CanvasContext, { name, logo, steps, link }: { name: string, logo: string, steps: string[], link: string }) {
  const picture = logo && await imageInfo(logo).catch(() => undefined)
  if (picture)
    context.drawImage(picture.path, 110, 253, 74, 74)

  context.setFontSize(10)
  drawText(context, { x: 147, y: 348, text: shortName(context, name), align: 'center', font: 'normal bold 14px sans-serif' })
  steps.forEach((step, i) => drawText(context, { x: 20, y: 392 + 20 * i, text: `${'①②'[i]} ${step}`, size: 12, fillStyle: '#666', font: 'normal bold 12px sans-serif' }))
  drawLinkCode(context, { link, x: 200, y: 360, size: 76 })
}
