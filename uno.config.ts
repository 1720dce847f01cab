import { defineConfig, presetWind3, transformerVariantGroup } from 'unocss'
import { iconRule } from './build/icons'
import { oldPhoneRules, oldPhoneStyles, withFirstSize } from './build/old-phone-styles'

/** Each is a class (`text-weak`, `bg-page`, `border-edge`) and, for styles and props, a variable: `var(--color-weak)`. */
const colors = {
  ink: '#333333', // text
  weak: '#707070', // secondary text: the lightest grey with a contrast of 4.5:1 on the page
  hint: '#b8b8b8', // placeholders and disabled text; nothing that has to be read
  faint: '#c8c8c8', // arrows, empty choice marks, disabled buttons
  edge: '#e0e0e0', // outlines of controls
  line: '#f0f0f0', // dividers
  page: '#f5f5f5', // the page, and fields and tags on a card
  danger: '#f5222d',
  success: '#07a854',
  warning: '#e07000',
  star: '#ffb400', // ratings and favourites
}

const colorVariables = Object.entries(colors).map(([name, value]) => `--color-${name}:${value}`).join(';')

export default defineConfig({
  presets: [presetWind3({ preflight: 'on-demand' })],
  rules: [iconRule, ...oldPhoneRules],
  layers: { icons: -30 }, // any other class wins over an icon's size
  postprocess: withFirstSize,
  transformers: [transformerVariantGroup()],
  preflights: [
    { getCSS: () => `:root{${colorVariables}}` },
    { getCSS: () => '.load-image{width:320px;height:240px}' }, // any class that gives a picture a size wins over this one
    oldPhoneStyles,
  ],
  theme: {
    colors: { ...colors, primary: 'var(--sar-primary)' },
    // Small texts need a contrast of 4.5:1, on a light shade of their own colour, too
    textColor: {
      primary: 'var(--color-accent)',
      danger: '#d0141f',
      success: '#067a3d',
      warning: '#a35200',
      onPrimary: 'var(--color-on-primary)', // text-on-primary, in place of white on the skin's colour
    },
  },
  shortcuts: {
    'card': 'bg-white rounded-16rpx overflow-hidden',
    // One of several things to choose from, on a card
    'chip-plain': 'box-border border-2rpx border-page rounded-12rpx border-solid bg-page',
    'chip-chosen': 'box-border border-2rpx border-primary rounded-12rpx border-solid bg-[var(--color-tint)] text-primary',
    // Any class that gives a size wins over this one: shortcuts come first in the styles
    'icon-button': 'size-88rpx flex flex-none items-center justify-center',
    'safe-bottom': 'pb-[env(safe-area-inset-bottom)]',
  },
})
