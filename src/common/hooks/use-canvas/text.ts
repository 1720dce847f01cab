type Context = Pick<UniApp.CanvasContext, 'measureText'>

/** What stays together on a line: a Latin word with the character behind it, or any other character. */
const pieces = /[a-z]*[^a-z]|[a-z]+$/giu

/** Breaks a text into lines. Latin words stay whole: one that is wider than a line keeps what follows it on its own. */
export function wrapCanvasText(context: Context, { w, text, lineHeight = 30 }: { w: number, text: string, lineHeight?: number }) {
  const widths = new Map<string, number>()

  /** Measuring is slow, and names can be long: each piece is measured once. */
  function widthOf(piece: string) {
    const width = widths.get(piece) ?? context.measureText(piece).width
    widths.set(piece, width)
    return width
  }

  const rows = ['']
  let width = 0
  for (const piece of text.match(pieces) ?? []) {
    if (width && width <= w && width + widthOf(piece) > w) {
      rows.push('')
      width = 0
    }
    if (piece === ' ' && !width && rows.length > 1) // a blank doesn't begin the next line
      continue
    rows[rows.length - 1] += piece
    width += widthOf(piece)
  }
  if (!rows[rows.length - 1] && rows.length > 1)
    rows.pop()
  return { row: rows, textHeight: rows.length * lineHeight }
}

/** The text or, when it is too wide, as much of it as fits before three dots. */
export function cutToWidth(context: Context, text: string, width: number) {
  const isTooWide = (candidate: string) => context.measureText(candidate).width > width
  if (!isTooWide(text))
    return text
  const characters = Array.from(text)
  let fitting = 0
  let tooMany = characters.length
  while (tooMany - fitting > 1) {
    const middle = Math.floor((fitting + tooMany) / 2)
    if (isTooWide(`${characters.slice(0, middle).join('')}...`))
      tooMany = middle
    else
      fitting = middle
  }
  return `${characters.slice(0, fitting).join('')}...`
}
