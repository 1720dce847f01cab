import { drawLinkCode, drawRoundRect, drawText, fitPicture, imageInfo, wrapCanvasText } from '@/common/hooks/use-canvas'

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

interface StorePoster {
  name: string
  logo: string
  /** Beside the name. */
  badge?: { text: string, colour: string }
  /** What to do with the poster. */
  steps: string[]
  link: string
}

/** The name and its badge stand in the middle together. */
function drawName(context: UniApp.CanvasContext, { name, badge }: StorePoster) {
  context.setFontSize(10)
  const text = shortName(context, name)
  const width = context.measureText(text).width * 1.4
  const badgeWidth = badge ? context.measureText(badge.text).width * 1.1 + 12 : 0
  const x = (posterSize.width - width - (badge ? badgeWidth + 6 : 0)) / 2
  drawText(context, { x, y: 348, text, font: 'normal bold 14px sans-serif' })
  if (!badge)
    return
  drawRoundRect(context, { x: x + width + 6, y: 335, width: badgeWidth, height: 16, radius: 3, lineWidth: 0, fillStyle: badge.colour })
  drawText(context, { x: x + width + 12, y: 347, text: badge.text, size: 11, fillStyle: '#fff' })
}

function drawSteps(context: UniApp.CanvasContext, steps: string[]) {
  const look = { size: 12, fillStyle: '#666', font: 'normal bold 12px sans-serif' }
  let y = 388
  steps.forEach((step, i) => {
    drawText(context, { x: 20, y, text: '①②'[i], ...look })
    const indent = context.measureText('① ').width + 4
    const { row: rows } = wrapCanvasText(context, { w: 173 - indent, text: step })
    rows.forEach((text, k) => drawText(context, { x: 20 + indent, y: y + 14 * k, text, ...look }))
    y += 14 * rows.length + 4
  })
}

/** Logo, name, what to do with the poster, and the QR code. */
export async function drawStorePoster(context: UniApp.CanvasContext, poster: StorePoster) {
  const picture = poster.logo && await imageInfo(poster.logo).catch(() => undefined)
  if (picture)
    context.drawImage(picture.path, ...fitPicture({ x: 108, y: 253, w: 74, fit: 'contain', size: { w: picture.width, h: picture.height } }))
  drawName(context, poster)
  drawSteps(context, poster.steps)
  drawLinkCode(context, { link: poster.link, x: 200, y: 360, size: 76 })
}
