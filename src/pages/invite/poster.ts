/*
 * Paints an invitation on a canvas of fixed size: a background, the invite code, a card with
 * nickname, avatar and speech bubble, and a QR code. Both pictures are awaited first, and
 * everything after that is drawn in one go, with later shapes lying over earlier ones. Texts are
 * measured before they are drawn, so that long names and translations shrink or wrap within their
 * boxes.
 */
import { avatarPath, drawQrModules, drawRoundedImage, drawRoundRect, drawText, pathOf, qrModules, wrapCanvasText } from '@/common/hooks/use-canvas'
import { $t } from '@/common/messages'

type Context = UniApp.CanvasContext

export interface InvitePoster { background: string, salt: string, shareUrl: string, nickname?: string, photo?: string | null, primary: string }

export const posterSize = { width: 750, height: 1448 }

const lettering = (size: number, weight = 'normal') => ({ size, font: `normal ${weight} ${size}px sans-serif` })

/**
 * Splits by code points, so an emoji made of two UTF-16 units is not cut in half. Eleven
 * characters stay whole; of twelve, the first eleven remain, with dots. A missing name gives an
 * empty text.
 */
export function shortNickname(nickname?: string | null) {
  const characters = Array.from(nickname ?? '')
  return characters.length > 11 ? `${characters.slice(0, 11).join('')}...` : characters.join('')
}

function drawBackground(context: Context, picture: string | undefined, primary: string) {
  if (picture)
    return context.drawImage(picture, 0, 0, posterSize.width, posterSize.height)
  // Without a picture, a plain colour and a panel take its place; the panel spans x 125 to 625,
  // centred on the 375 that the code and its label use.
  context.setFillStyle(primary)
  context.fillRect(0, 0, posterSize.width, posterSize.height)
  drawRoundRect(context, { x: 125, y: 410, width: 500, height: 600, radius: 36 })
}

/** A long one is smaller, so that it ends before the bubble. */
function drawNickname(context: Context, text: string) {
  context.setFontSize(28)
  // From x 182, 208 units end at 390, short of the bubble's tail at 404. A name that measures 260
  // at size 28 gets floor(28 * 208 / 260) = 22. An empty name measures 0, and the 1 keeps the
  // division finite.
  const size = Math.min(28, Math.floor(28 * 208 / (context.measureText(text).width || 1)))
  drawText(context, { x: 182, y: 1308, text, ...lettering(size, 'bold') })
}

interface LinesBox { x: number, baselines: number[], width: number, size: number, fillStyle: string }

/** Lines with a baseline each. Where one is too long, as in English, all are set smaller and wrap. */
function drawLines(context: Context, lines: string[], { x, baselines, width, size, fillStyle }: LinesBox) {
  // measureText goes by the font size set on the context, so the size must be set before the
  // widths are compared.
  context.setFontSize(size)
  if (lines.every(line => context.measureText(line).width <= width))
    return lines.forEach((text, i) => drawText(context, { x, y: baselines[i], text, fillStyle, ...lettering(size) }))
  context.setFontSize(20)
  const rows = lines.flatMap(text => wrapCanvasText(context, { w: width, text }).row)
  const middle = (baselines[0] + baselines[baselines.length - 1]) / 2 - 6 // smaller letters have their own middle
  // Rows are spread evenly around the middle, 24 apart. For baselines 1308 and 1350 the middle is
  // 1323, so three rows stand at 1299, 1323 and 1347.
  rows.forEach((row, i) => drawText(context, { x, y: middle + 24 * (i - (rows.length - 1) / 2), text: row.trim(), fillStyle, ...lettering(20) }))
}

/** A speech bubble whose tail points at the nickname. */
function drawBubble(context: Context, primary: string) {
  const [left, top, right, bottom, radius] = [416, 1260, 682, 1372, 5]
  context.beginPath()
  context.moveTo(left + radius, top)
  context.arcTo(right, top, right, bottom, radius)
  context.arcTo(right, bottom, left, bottom, radius)
  context.arcTo(left, bottom, left, top, radius)
  // The outline runs clockwise, so the left edge is drawn upwards: it leaves at y 1314, reaches
  // the tip at (404, 1303) and returns at 1292.
  context.lineTo(left, top + 54)
  context.lineTo(left - 12, top + 43)
  context.lineTo(left, top + 32)
  context.arcTo(left, top, right, top, radius)
  context.closePath()
  context.setLineWidth(4)
  context.setStrokeStyle(primary)
  context.setFillStyle('#fff')
  // The stroke goes first: the fill then covers the inner half of the 4 wide line, and 2 remain
  // outside.
  context.stroke()
  context.fill()
  drawLines(context, [$t('user.邀请好友注册'), $t('user.好友消费就得奖励')], { x: 456, baselines: [1308, 1350], width: 216, size: 26, fillStyle: primary })
}

/** The invite code and the QR code of the link, above a card that says who invites. */
export async function drawInvitePoster(context: Context, { background, salt, shareUrl, nickname, photo, primary }: InvitePoster) {
  const [picture, avatar] = await Promise.all([pathOf(background), avatarPath(photo)])
  drawBackground(context, picture, primary)

  context.setFontSize(32)
  const { row: rows, textHeight } = wrapCanvasText(context, { w: 180, text: salt })
  // The label and the QR code are placed by this offset, so they move down with the height of the
  // wrapped code.
  const shift = textHeight + 44
  rows.forEach((text, i) => drawText(context, { x: 375, y: 452 + 44 * (i + 1), text, align: 'center', fillStyle: primary, ...lettering(32, 'bold') }))
  drawText(context, { x: 375, y: 472 + shift, text: $t('user.邀请码'), align: 'center', ...lettering(24, 'bold') })

  drawRoundRect(context, { x: 30, y: 1222, width: 690, height: 188, radius: 20 })
  drawNickname(context, shortNickname(nickname))
  drawLines(context, [$t('user.邀您扫码注册')], { x: 182, baselines: [1350], width: 212, size: 24, fillStyle: '#989898' })
  drawBubble(context, primary)

  drawRoundRect(context, { x: 216, y: 554 + shift, width: 300, height: 300, radius: 0 })
  // Modules of whole pixels: seams between them would keep the code from being scanned
  const modules = qrModules(shareUrl, 'H')
  // With 33 modules each is 7 wide, so the code measures 231 instead of 240, and an inset of 4
  // centres it.
  const size = Math.floor(240 / modules.length) * modules.length
  const inset = Math.floor((240 - size) / 2)
  drawQrModules(context, { x: 256 + inset, y: 584 + shift + inset, size, modules })

  if (avatar)
    drawRoundedImage(context, { x: 78, y: 1278, width: 84, height: 84, radius: 42, imgOption: { url: avatar, x: 78, y: 1278, w: 84 } })
}
