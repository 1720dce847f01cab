import { icons } from '@iconify-json/mingcute'
import { publishFile } from '../files'

/** An icon of lines in one colour, as the page editor offers them beside the colourful ones. */
export function lineIcon(name: string, colour = '#4a4a4a') {
  const icon = icons.icons[name]
  if (!icon)
    throw new Error(`no such icon: ${name}`)
  return publishFile(`${name}.svg`, {
    type: 'image/svg+xml',
    content: `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 24 24" color="${colour}">${icon.body}</svg>`,
  })
}
