import { icons } from '@iconify-json/mingcute'
import { publishFile } from '../files'

function bodyOf(name: string) {
  const icon = icons.icons[name]
  if (!icon)
    throw new Error(`no such icon: ${name}`)
  return icon.body
}

/** An icon of lines in one colour, as the page editor offers them beside the colourful ones. */
export function lineIcon(name: string, colour = '#4a4a4a') {
  return publishFile(`${name}-${colour.replace(/\W/g, '')}.svg`, {
    type: 'image/svg+xml',
    content: `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 24 24" color="${colour}">${bodyOf(name)}</svg>`,
  })
}

/** A button that floats over a page: an icon on a white disc, with room around it for the finger. */
export function disc(name: string) {
  return publishFile(`disc-${name}.svg`, {
    type: 'image/svg+xml',
    content: `<svg xmlns="http://www.w3.org/2000/svg" width="122" height="122" viewBox="0 0 122 122"><circle cx="61" cy="63" r="43" opacity=".08"/><circle cx="61" cy="61" r="42" fill="#fff"/><circle cx="61" cy="61" r="41.5" fill="none" stroke="#e8e8e8"/><svg x="40" y="40" width="42" height="42" viewBox="0 0 24 24" color="#555">${bodyOf(name)}</svg></svg>`,
  })
}
