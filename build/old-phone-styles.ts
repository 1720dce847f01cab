import type { Preflight, Rule } from 'unocss'
import { symbols } from 'unocss'

/** Holds before Chromium 84 and iOS 14.5, which have no gap in a flex box. Styles can't ask for that, so this asks for what came with it. */
const hasNoFlexGap = '@supports (not (all: revert)) or ((not (inset: 0)) and (-webkit-touch-callout: none))'

/** Classes that old phones need in another way, too. */
export const oldPhoneRules: Rule[] = [
  // `gap-24rpx`, `gap-x-24rpx`, `gap-y-24rpx`: known in a grid alone. In a flex box, margins take their place
  [/^gap-(?:([xy])-)?(\d+rpx)$/, ([, axis, size]) => [
    { [axis ? { x: 'column-gap', y: 'row-gap' }[axis]! : 'gap']: size },
    { [symbols.parent]: hasNoFlexGap, ...axis !== 'y' && { '--gap-x': size }, ...axis !== 'x' && { '--gap-y': size } },
  ]],
  ['sticky', [['position', '-webkit-sticky'], ['position', 'sticky']]],
]

const box = '.flex[class*="gap-"]'

/** Stands in for newer styles on old phones. */
export const oldPhoneStyles: Preflight = { getCSS: () => `
  ${hasNoFlexGap} {
    [class*="gap-"] { --gap-x: 0px; --gap-y: 0px }
    ${box}:not(.flex-col):not(.flex-wrap) > * + :not([class*="ml-"]) { margin-left: var(--gap-x) }
    ${box}.flex-col > * + :not([class*="mt-"]) { margin-top: var(--gap-y) }
    ${box}.flex-wrap { margin-right: calc(-1 * var(--gap-x)); margin-bottom: calc(-1 * var(--gap-y)) }
    ${box}.flex-wrap > * { margin-right: var(--gap-x); margin-bottom: var(--gap-y) }
  }
  @supports not (aspect-ratio: 1) {
    .aspect-square { overflow: hidden }
    .aspect-square::before, .load-image.is-fixed:not([data-loaded])::before { content: ''; float: left; padding-top: 100% }
    .load-image.is-fixed:not([data-loaded])::before { padding-top: calc(100% / var(--ratio, 2)) }
  }` }
