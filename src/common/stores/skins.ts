/** The colours that a shop can choose from. */
const colours: Record<string, [primary: string, gradient: string]> = {
  red: ['rgba(245, 34, 45, 1)', 'linear-gradient(45deg, #F5222D 0%, #FF8F8B 100%)'],
  orange: ['rgba(254,92,21, 1)', 'linear-gradient(90deg, #FE5C15 0%, #FEAA58 100%)'],
  orange_light_1: ['rgba(246,169,3, 1)', 'linear-gradient(180deg, #F6A903 0%, #FFCF48 100%)'],
  green: ['rgba(41,215,182, 1)', 'linear-gradient(90deg, #29D7B6 0%, #25E68C 100%)'],
  gold: ['rgba(244,204,148, 1)', 'linear-gradient(270deg, #F4CC94 0%, #D9AB6F 100%)'],
  blue: ['rgba(132,165,255, 1)', 'linear-gradient(270deg, #84A5FF 0%, #2E54EB 100%)'],
  green_light_1: ['rgba(97, 183, 0, 1)', 'linear-gradient(270deg, #C3EB7C 0%, #61B700 100%)'],
  blue_light_1: ['rgba(73, 173, 223, 1)', 'linear-gradient(270deg, #80D6F1 0%, #49ADDF 100%)'],
  black_light_1: ['rgba(241, 90, 36, 1)', 'linear-gradient( 270deg, #FF7800 0%, #FFA90B 100%)'],
  pink_light_1: ['rgba(249, 58, 111, 1)', 'linear-gradient(90deg, #F93A6F 0%, #FE74AB 100%)'],
  green_light_2: ['rgba(8, 171, 132, 1)', 'linear-gradient(90deg, #08AB84 0%, #06A17C 100%)'],
  purple: ['rgba(139, 53, 219, 1)', 'linear-gradient(180deg, #8B35DB 0%, #6B4DFA 100%)'],
  brown: ['rgba(142, 110, 82, 1)', 'linear-gradient(180deg, #DBB591 0%, #8E6E52 100%)'],
}

export interface AppSkin { type: string, primary: string, gradientPrimary: string }

export const noSkin: AppSkin = {
  type: '',
  primary: 'rgba(255, 255, 255, 1)',
  gradientPrimary: 'linear-gradient(45deg, #fff 0%, #fff 100%)',
}

export function skinByName(name?: string): AppSkin | undefined {
  if (name && name in colours) {
    const [primary, gradientPrimary] = colours[name]
    return { type: name, primary, gradientPrimary }
  }
}

/** "rgba(245, 34, 45, 1)" → 245, 34, 45. */
const partsOf = (colour: string) => (colour.match(/[\d.]+/g) ?? []).slice(0, 3).map(Number)

/** Contrast ratio against white: 1 for white, 21 for black. */
function contrastWithWhite(parts: number[]) {
  const [red, green, blue] = parts.map(part => part / 255).map(part => part > 0.04045 ? ((part + 0.055) / 1.055) ** 2.4 : part / 12.92)
  return 1.05 / (0.2126 * red + 0.7152 * green + 0.0722 * blue + 0.05)
}

/** Small texts need 4.5:1. On the page's grey and on a skin's tint that is 5.1:1 on white. */
const leastContrast = 5.1

/** The colour itself or, when small texts in it could hardly be read, the next darker shade in which they can. */
export function readable(colour: string) {
  let parts = partsOf(colour)
  if (contrastWithWhite(parts) >= leastContrast)
    return colour
  while (contrastWithWhite(parts) < leastContrast)
    parts = parts.map(part => part * 0.99)
  return `rgba(${parts.map(Math.floor).join(', ')}, 1)`
}

/** A skin as style variables. */
export const skinVariables = ({ primary, gradientPrimary }: AppSkin) => ({
  '--color-primary': primary,
  '--gradient-primary': gradientPrimary,
  /** The text colour on them: white is unreadable on gold and the like. */
  '--color-on-primary': contrastWithWhite(partsOf(primary)) < 2.2 ? '#333' : '#fff',
  /** For texts and thin lines in the skin's colour. */
  '--color-accent': readable(primary),
  /** A light background. */
  '--color-tint': primary.replace(/[\d.]+\)$/, '0.08)'),
})

/** "rgba(245, 34, 45, 1)" → "#f5222d". Nothing for any text without four parts. */
export function rgbaToHex(colour = '') {
  const parts = colour.match(/[\d.]+/g) ?? []
  return /^\s*rgba/.test(colour) && parts.length > 3
    ? `#${parts.slice(0, 3).map(part => Math.round(Number(part)).toString(16).padStart(2, '0')).join('')}`
    : ''
}
