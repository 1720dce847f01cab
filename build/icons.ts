import type { Rule } from 'unocss'
import { createRequire } from 'node:module'

const { icons } = createRequire(import.meta.url)('@iconify-json/mingcute/icons.json') as { icons: Record<string, { body: string } | undefined> }

const box = {
  'display': 'inline-block',
  'flex-shrink': '0',
  'width': '1em',
  'height': '1em',
  'vertical-align': 'middle',
  'background-color': 'currentColor',
  '-webkit-mask-repeat': 'no-repeat',
  '-webkit-mask-size': '100% 100%',
}

const asUrl = (svg: string) => `url("data:image/svg+xml,${svg.replaceAll('"', '\'').replace(/[%#<>]/g, encodeURIComponent)}")`

/**
 * `<view class="i-mingcute-home-4-line text-40rpx" />`: an icon in the size and colour of the text. Each view of a phone
 * reads all of them, so they share one rule for their box, and none passes its picture through a variable.
 */
export const iconRule: Rule = [/^i-mingcute-([\w-]+)$/, ([, name]) => {
  const body = icons[name]?.body
  return body ? [box, { '-webkit-mask-image': asUrl(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">${body}</svg>`) }] : undefined
}, { layer: 'icons' }]
