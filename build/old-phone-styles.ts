import type { Preflight, Rule, UtilObject } from 'unocss'
import { symbols } from 'unocss'

/** Holds before Chromium 84 and iOS 14.5, which have no gap in a flex box. Styles can't ask for that, so this asks for what came with it. */
const hasNoFlexGap = '@supports (not (all: revert)) or ((not (inset: 0)) and (-webkit-touch-callout: none))'

const gaps: Record<string, string> = { x: 'column-gap', y: 'row-gap' }
const sides: Record<string, string> = { t: 'top', b: 'bottom', l: 'left', r: 'right' }

/** Classes that old phones need in another way, too. */
export const oldPhoneRules: Rule[] = [
  // `gap-24rpx`, `gap-x-24rpx`, `gap-y-24rpx`: known in a grid alone. In a flex box, margins take their place. A child reads
  // their size under another name, since it may be a box with a gap of its own
  [/^gap-(?:([xy])-)?(\d+rpx)$/, ([, axis, size]) => {
    const axes = axis ? [axis] : ['x', 'y']
    const sized = (name: string) => Object.fromEntries(axes.map(axis => [`--${name}-${axis}`, size]))
    return [
      { [axis ? gaps[axis] : 'gap']: size },
      { [symbols.parent]: hasNoFlexGap, ...sized('gap') },
      { [symbols.parent]: hasNoFlexGap, [symbols.selector]: (box: string) => `${box}>*`, ...sized('outer-gap') },
    ]
  }],
  // `bg-gradient-to-br`: the preset names a colour space, which browsers before 2023 take for an error
  [/^bg-gradient-to-([tb])?([lr])?$/, ([, vertical = '', horizontal = '']) => ({
    'background-image': `linear-gradient(to ${[sides[vertical], sides[horizontal]].filter(Boolean).join(' ')}, var(--un-gradient-stops))`,
  })],
  ['sticky', [['position', '-webkit-sticky'], ['position', 'sticky']]],
]

/** Where there is no `max()`, its first size holds: `text-[max(0.7em,20rpx)]`. */
export function withFirstSize(util: UtilObject) {
  util.entries = util.entries.flatMap((entry) => {
    const [, first] = /^max\(([^,]+),/.exec(String(entry[1])) ?? []
    return first ? [[entry[0], first], entry] : [entry]
  })
}

const box = '.flex[class*="gap-"]'

/** Stands in for newer styles on old phones. */
export const oldPhoneStyles: Preflight = { getCSS: () => `
  ${hasNoFlexGap} {
    [class*="gap-"] { --gap-x: 0px; --gap-y: 0px }
    [class*="gap-"] > * { --outer-gap-x: 0px; --outer-gap-y: 0px }
    ${box}:not(.flex-col):not(.flex-wrap) > * + :not([class*="ml-"]) { margin-left: var(--outer-gap-x) }
    ${box}.flex-col > * + :not([class*="mt-"]) { margin-top: var(--outer-gap-y) }
    ${box}.flex-wrap { margin-right: calc(-1 * var(--gap-x)) }
    ${box}.flex-wrap:not([class*="mb-"]) { margin-bottom: calc(-1 * var(--gap-y)) }
    ${box}.flex-wrap > * { margin-right: var(--outer-gap-x); margin-bottom: var(--outer-gap-y) }
    /* Plain text follows */
    ${box}:not(.flex-col) > [class*="i-mingcute-"]:only-child, ${box}:not(.flex-col) > uni-text:only-child { margin-right: var(--outer-gap-x) }
  }
  @supports not (aspect-ratio: 1) {
    .aspect-square { overflow: hidden }
    .aspect-square::before, .load-image.is-fixed:not([data-loaded])::before { content: ''; float: left; padding-top: 100% }
    .load-image.is-fixed:not([data-loaded])::before { padding-top: calc(100% / var(--ratio, 2)) }
  }` }
