const white = '#ffffff'
const black = '#000000'

/** A translucent colour blended over white: navigation bars take no transparency. */
export function barColour(colour: string) {
  const [red, green, blue, alpha = '1'] = colour.replace(/rgba?\(/, '').replace(')', '').replace(/[\s+]/g, '').split(',')
  const opacity = Number.parseFloat(alpha)
  const channels = [red, green, blue].map(part => Math.floor(opacity * Number.parseInt(part) + 255 * (1 - opacity)))
  return `#${channels.map(channel => channel.toString(16).padStart(2, '0')).join('')}`
}

/** Title text can only be black or white; any other colour gives whichever is readable. */
export function barTextColour(wish: string | undefined, background: string) {
  if (wish === white || wish === black)
    return wish
  const [red, green, blue] = (background.match(/[\da-f]{2}/g) ?? []).map(channel => Number.parseInt(channel, 16))
  return red * 0.299 + green * 0.587 + blue * 0.114 < 160 ? white : black
}
