import { icons } from '@iconify-json/fluent-emoji-flat'
import { inEnglish, translatePicture } from '../english'
import { publishFile } from '../files'

export interface PosterDesign {
  /** The background, from the upper left to the lower right. */
  ground: [from: string, to: string]
  title?: string
  subtitle?: string
  button?: string
  /** Colour of the texts, and of the button. */
  ink?: string
  /** Texts stand at the left unless they are centred. */
  centred?: boolean
  /** Things on the poster: what, where its middle is and how large, in percent of the height; and how it leans. */
  art?: [emoji: string, x: number, y: number, size: number, lean?: number][]
}

function thing(emoji: string, x: number, y: number, size: number, lean = 0) {
  const icon = icons.icons[emoji]
  if (!icon)
    throw new Error(`no such picture: ${emoji}`)
  return `<g transform="translate(${x} ${y}) rotate(${lean})"><svg x="${-size / 2}" y="${-size / 2}" width="${size}" height="${size}" viewBox="0 0 32 32">${icon.body}</svg></g>`
}

/** In widths of a Chinese character. */
const widthOf = (text = '') => [...text].reduce((width, character) => width + (character > '\u2E80' ? 1 : 0.55), 0)

/** Draws what a shop's designer would send, and gives its path on the file host. Sizes are in pixels. */
export function poster(name: string, width: number, height: number, design: PosterDesign) {
  const path = draw(name, width, height, design)
  const { title, subtitle, button } = design
  if (title && inEnglish(title) !== title)
    translatePicture(path, draw(`${name}.en`, width, height, { ...design, title: inEnglish(title), subtitle: inEnglish(subtitle), button: inEnglish(button) }))
  return path
}

function draw(name: string, width: number, height: number, design: PosterDesign) {
  const { ground: [from, to], title, subtitle, button, ink = '#ffffff', centred, art = [] } = design
  const unit = (centred ? Math.min(height * 0.8, width * 0.64) : Math.min(height, width * 0.6)) / 100
  const x = centred ? width / 2 : unit * 12
  const top = centred ? height * 0.17 : height / 2 - unit * (button ? 20 : 4)
  const words = (text: string | undefined, size: number, y: number, look: string) =>
    text ? `<text x="${x}" y="${y}" font-size="${unit * size}" fill="${ink}" text-anchor="${centred ? 'middle' : 'start'}" ${look}>${text}</text>` : ''
  const buttonWidth = widthOf(button) * unit * 9 + unit * 16

  return publishFile(`${name}.svg`, {
    type: 'image/svg+xml',
    content: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" font-family="'PingFang SC','Noto Sans CJK SC','Noto Sans SC',sans-serif">
<defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>
<rect width="${width}" height="${height}" fill="url(#ground)"/>
<g fill="#fff" opacity=".14"><circle cx="${width * 0.82}" cy="${height * 0.2}" r="${height * 0.62}"/><circle cx="${width * 0.96}" cy="${height}" r="${height * 0.5}"/></g>
${art.map(([emoji, x, y, size, lean]) => thing(emoji, x / 100 * width, y / 100 * height, size / 100 * height, lean)).join('')}
${words(title, 18, top, 'font-weight="700"')}${words(subtitle, 9.5, top + unit * 17, 'opacity=".9"')}
${button
  ? `<rect x="${centred ? x - buttonWidth / 2 : x}" y="${top + unit * 28}" width="${buttonWidth}" height="${unit * 19}" rx="${unit * 9.5}" fill="${ink}"/>
<text x="${centred ? x : x + buttonWidth / 2}" y="${top + unit * 40.8}" font-size="${unit * 9}" fill="${to}" text-anchor="middle" font-weight="600">${button}</text>`
  : ''}
</svg>`,
  })
}

/** A colour that runs out into the page's background, for the top of a page. */
export function fade(name: string, colour: string, height: number, ground = '#f5f5f5') {
  return publishFile(`${name}.svg`, {
    type: 'image/svg+xml',
    content: `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="${height}" viewBox="0 0 750 ${height}"><defs><linearGradient id="fade" x2="0" y2="1"><stop offset=".35" stop-color="${colour}"/><stop offset="1" stop-color="${ground}"/></linearGradient></defs><rect width="750" height="${height}" fill="url(#fade)"/></svg>`,
  })
}
