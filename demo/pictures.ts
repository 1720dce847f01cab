/*
 * Names pictures by URL and draws them when that URL is asked for. `picture` packs ground, size
 * and emoji name into the path; `drawPicture` parses them back out and builds an SVG around the
 * icon. The two share the path format, so a change to one needs the same change in the other.
 */
import type { StoredFile } from './files'
import { icons } from '@iconify-json/fluent-emoji-flat'

/** Pale background colours for the pictures, by name. */
const grounds = {
  cream: ['#fff7e8', '#ffe6c4'],
  rose: ['#fff0f3', '#ffd6de'],
  mint: ['#effbf4', '#c9f0da'],
  sky: ['#eef7ff', '#cbe4ff'],
  lilac: ['#f6f1ff', '#ddd0ff'],
  sand: ['#faf6f0', '#e9dfd0'],
  snow: ['#ffffff', '#f2f4f7'],
} as const

export type Ground = keyof typeof grounds

/** URL of a drawn picture: `picture('red-apple', 'cream')`. Sizes are in pixels. */
export function picture(emoji: string, ground: Ground = 'snow', width = 600, height = 600) {
  if (!icons.icons[emoji])
    throw new Error(`no such picture: ${emoji}`)
  return `/demo/pictures/${ground}/${width}x${height}/${emoji}.svg`
}

export function drawPicture(path: string): StoredFile | undefined {
  // The path comes without its leading slash. Without a match `emoji` is undefined, no icon is
  // found, and the return below comes before `size` is split.
  const [, ground, size, emoji] = /^demo\/pictures\/(\w+)\/(\d+x\d+)\/([\w-]+)\.svg$/.exec(path) ?? []
  const icon = icons.icons[emoji]
  if (!icon || !(ground in grounds))
    return
  const [width, height] = size.split('x').map(Number)
  const [light, deep] = grounds[ground as Ground]
  // The icon is centred: 600x300 gives a side of 198, at x 201 and y 51.
  const side = Math.min(width, height) * 0.66
  return {
    type: 'image/svg+xml',
    content: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
<defs><radialGradient id="ground" cx="50%" cy="35%" r="80%"><stop offset="0" stop-color="${light}"/><stop offset="1" stop-color="${deep}"/></radialGradient></defs>
<rect width="${width}" height="${height}" fill="url(#ground)"/>
<svg x="${(width - side) / 2}" y="${(height - side) / 2}" width="${side}" height="${side}" viewBox="0 0 ${icons.width ?? 32} ${icons.height ?? 32}">${icon.body}</svg>
</svg>`,
  }
}
