type Context = Pick<UniApp.CanvasContext, 'measureText'>

export const latinWordPattern = /[A-Z]+/i

/** The longest beginning that fits and doesn't end within a Latin word; the whole text is left when there is none. */
export function breakLineAtWidth(context: Context, text: string, width: number): { row: string[], temp: string } {
  const characters = Array.from(text)
  for (let end = characters.length; end > 0; end--) {
    const candidate = characters.slice(0, end).join('')
    if (!latinWordPattern.test(characters[end - 1]) && context.measureText(candidate).width <= width) {
      const rest = characters.slice(end).join('')
      return { row: [candidate], temp: rest === ' ' ? '' : rest }
    }
  }
  return { row: [], temp: text }
}

/** Breaks a text into lines. Latin words stay whole, however long. */
export function wrapCanvasText(context: Context, { w, text, lineHeight = 30 }: { w: number, text: string, lineHeight?: number }) {
  const rows: string[] = []
  let line = ''

  function takeRow() {
    const { row, temp } = breakLineAtWidth(context, line, w)
    rows.push(...row)
    line = temp
    return row.length > 0
  }

  for (const character of text) {
    if (!latinWordPattern.test(character) && context.measureText(line).width >= w)
      takeRow()
    if (line || character !== ' ' || !rows.length) // a blank doesn't begin the next line
      line += character
  }
  while (context.measureText(line).width > w && takeRow());
  if (line || !rows.length)
    rows.push(line)
  return { row: rows, textHeight: rows.length * lineHeight }
}
