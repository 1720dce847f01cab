/*
 * Paints a gift poster of fixed size onto a canvas context. `drawGiftPoster` shortens the
 * nickname, lays the background and then calls the card, message and foot painters, with the
 * pictures in between. All of them share the one context, whose font and line settings carry over
 * from step to step. Later drawing covers earlier drawing, so the order of the calls is part of
 * the design. Positions are absolute within `posterSize`, so changing the size means moving the
 * parts too.
 */
import type { BeerGift } from '@/common/api/beer'
import { avatarPath, cutToWidth, drawQrModules, drawRoundedImage, drawRoundRect, drawText, pathOf, qrModules, wrapCanvasText } from '@/common/hooks/use-canvas'
import { asSent } from '@/common/machines'
import { timeText } from '@/common/utils/date'
import { $staticPath } from '@/common/utils/tools'

type Context = UniApp.CanvasContext

interface GiftPoster { gift: BeerGift, link: string, nickname: string, primary: string, photo?: string, logo?: string }

export const posterSize = { width: 690, height: 776 }

const textWidth = 630
/** From the avatar to the date. */
const nicknameWidth = 270
const faint = 'rgba(51, 51, 51, 0.5)'
const clear = 'rgba(0, 0, 0, 0)'

const fontOf = (size: number, weight = 'normal') => `normal ${weight} ${size}px sans-serif`

function write(context: Context, text: string, [x, y]: number[], size: number, fillStyle: string, weight?: 'bold') {
  drawText(context, { x, y, text, size, fillStyle, font: fontOf(size, weight) })
}

/** From one colour at the top to another below. The canvas takes it wherever it takes a colour. */
function fade(context: Context, [top, bottom]: number[], from: string, to: string) {
  const gradient = context.createLinearGradient(0, top, 0, bottom)
  gradient.addColorStop(0, from)
  gradient.addColorStop(1, to)
  return gradient as unknown as string
}

function drawCard(context: Context, { gift, nickname, primary }: GiftPoster) {
  const cost = asSent(gift.cost)
  // Shared by the boxes of the card: they start at the same left edge and have no visible outline.
  const box = { x: 30, lineWidth: 0, strokeStyle: clear }
  const fillStyle = fade(context, [26, 360], 'rgba(251, 155, 0, 1)', 'rgba(245, 98, 0, 0.7)')
  drawRoundRect(context, { ...box, y: 26, width: 630, height: 360, radius: 20, fillStyle })
  drawRoundRect(context, { ...box, y: 26, width: 124, height: 60, radius: [20, 0, 20, 0], fillStyle: 'rgba(255, 255, 255, 0.6)' })
  write(context, '待领取', [48, 68], 28, primary)
  write(context, `${cost}元啤酒`, [50, 160], 36, '#fff', 'bold')
  write(context, '价值', [50, 218], 28, 'rgba(255, 255, 255, 0.5)')
  write(context, '￥', [112, 218], 28, '#fff')
  write(context, cost, [140, 218], 44, '#fff', 'bold')
  // The strip closes the card flush: 276 + 110 equals the card's own lower edge, 26 + 360 = 386.
  drawRoundRect(context, { ...box, y: 276, width: 630, height: 110, radius: [0, 20], fillStyle: 'rgba(253, 211, 153, 1)' })
  write(context, `来自${nickname}`, [138, 344], 28, '#fff', 'bold')
  if (gift.expiredTime)
    write(context, `${timeText(gift.expiredTime, 'm月d日')}前领取`, [478, 342], 24, faint)
}

function drawMessage(context: Context, { gift, nickname }: GiftPoster) {
  // Set before wrapping, because a canvas measures text in its current font.
  context.setFontSize(30)
  context.font = fontOf(30)
  const text = `「${nickname}」给您赠送价值${asSent(gift.cost)}元啤酒，请尽快扫图下二维码领取！`
  // Rows stand at 492 and 536. A third would come to 580, past the dashed line at 578, so the text
  // has room for two.
  wrapCanvasText(context, { w: textWidth, text }).row.forEach((row, index) => write(context, row, [28, 492 + 44 * index], 30, '#333'))
}

function drawFoot(context: Context, { link }: GiftPoster) {
  context.beginPath()
  context.setLineWidth(1)
  context.setLineDash([10, 5], 0)
  context.setStrokeStyle('rgba(51, 51, 51, 0.1)')
  context.moveTo(28, 578)
  context.lineTo(658, 578)
  context.stroke()
  // Back to a solid line, or later strokes on this context would be dashed as well.
  context.setLineDash([], 0)
  write(context, 'Lumo店生活·Serivo', [136, 668], 32, '#333')
  write(context, '智慧购物享补贴', [136, 708], 28, faint)
  // The code ends at 518 + 140 = 658, level with the right end of the dashed line. H is the
  // highest error correction level of QR codes.
  drawQrModules(context, { x: 518, y: 606, size: 140, modules: qrModules(link, 'H') })
}

/** A picture that cannot be loaded is left out. */
async function drawPicture(context: Context, src: string | undefined, [x, y, width, height]: number[], radius?: number) {
  const url = await pathOf(src)
  if (url && radius)
    drawRoundedImage(context, { x, y, width, height, radius, imgOption: { url, x, y, w: width, h: height } })
  else if (url)
    context.drawImage(url, x, y, width, height)
}

export async function drawGiftPoster(context: Context, design: GiftPoster) {
  // The nickname is measured in the bold 28px font that the card writes it in. The cut name goes
  // into the copy, so the message uses it too.
  context.setFontSize(28)
  context.font = fontOf(28, 'bold')
  const poster = { ...design, nickname: cutToWidth(context, design.nickname, nicknameWidth) }
  context.setFillStyle(fade(context, [0, posterSize.height], 'rgba(255, 120, 0, 0.2)', 'rgba(255, 169, 11, 0)'))
  context.fillRect(0, 0, posterSize.width, posterSize.height)
  drawCard(context, poster)
  // The mug lies on the card and must follow it. Awaiting each picture keeps the order of drawing
  // fixed.
  await drawPicture(context, $staticPath('beer/mug.png'), [458, 72, 180, 172])
  await drawPicture(context, $staticPath('beer/quote.png'), [28, 430, 60, 40])
  drawMessage(context, poster)
  drawFoot(context, poster)
  // A radius of 35 on a 70 by 70 picture makes a circle, placed within the card's lower strip.
  await drawPicture(context, await avatarPath(poster.photo), [48, 300, 70, 70], 35)
  await drawPicture(context, poster.logo, [28, 632, 88, 88], 20)
}
