/** The characters that editors write by name. */
const characters = new Map((
  'amp=& lt=< gt=> quot=" apos=\' nbsp=\u00A0 ensp=\u2002 emsp=\u2003 thinsp=\u2009 zwnj=\u200C zwj=\u200D '
  + 'ldquo=“ rdquo=” lsquo=‘ rsquo=’ laquo=« raquo=» lsaquo=‹ rsaquo=› hellip=… mdash=— ndash=– middot=· bull=• sect=§ para=¶ prime=′ Prime=″ '
  + 'deg=° permil=‰ sup2=² sup3=³ frac12=½ frac14=¼ frac34=¾ micro=µ times=× divide=÷ plusmn=± minus=− ne=≠ le=≤ ge=≥ asymp=≈ infin=∞ radic=√ '
  + 'yen=￥ euro=€ pound=£ cent=¢ copy=© reg=® trade=™ larr=← uarr=↑ rarr=→ darr=↓ hearts=♥'
).split(' ').map(pair => pair.split('=') as [name: string, character: string]))

const characterAt = (code: number) => code > 0 && code <= 0x10FFFF ? String.fromCodePoint(code) : '\uFFFD'

/** Reads "&nbsp;", "&#160;" and "&#xA0;" as the character that they stand for. An unknown name stays as it is. */
export function decodeEntities(text: string) {
  return text.replace(/&(?:#x([\da-f]+)|#(\d+)|([a-z]\w*));/gi, (entity, hex?: string, decimal?: string, name?: string) =>
    name ? characters.get(name) ?? entity : characterAt(hex ? Number.parseInt(hex, 16) : Number(decimal)))
}
