// @unocss-include

/** How the selection is formatted, as the editor tells it. */
export type Formats = Record<string, unknown>

export type EditorAction = 'removeFormat' | 'insertDate' | 'undo' | 'redo' | 'insertDivider' | 'insertImage'

/** `icon` is the class of one, or a few letters in its place. */
export type Tool = { icon: string } & ({ action: EditorAction } | { name: string, value?: string, isOn: (formats: Formats) => boolean })

/** A tool that is lit while its format holds `shown`, or anything at all. */
function format(icon: string, name: string, value?: string, shown?: unknown): Tool {
  return { icon, name, value, isOn: formats => shown === undefined ? !!formats[name] : formats[name] === shown }
}

const exactly = (icon: string, name: string, value: string) => format(icon, name, value, value)

/** The buttons of the toolbar. `colour` is the one that text can be given, as "#rrggbb". */
export const toolsIn = (colour: string): Tool[] => [
  format('i-mingcute-bold-line', 'bold'),
  format('i-mingcute-italic-line', 'italic'),
  format('i-mingcute-underline-line', 'underline'),
  format('i-mingcute-strikethrough-line', 'strike'),
  exactly('i-mingcute-align-left-line', 'align', 'left'),
  exactly('i-mingcute-align-center-line', 'align', 'center'),
  exactly('i-mingcute-align-right-line', 'align', 'right'),
  format('i-mingcute-line-height-line', 'lineHeight', '2'),
  { icon: 'i-mingcute-eraser-line', action: 'removeFormat' },
  format('i-mingcute-font-line', 'fontFamily', 'Pacifico'),
  exactly('i-mingcute-font-size-line', 'fontSize', '24px'),
  exactly('i-mingcute-text-color-line', 'color', colour),
  exactly('i-mingcute-paint-line', 'backgroundColor', colour),
  { icon: 'i-mingcute-calendar-line', action: 'insertDate' },
  exactly('i-mingcute-list-check-line', 'list', 'bullet'),
  format('i-mingcute-list-check-3-line', 'list', 'check', 'unchecked'),
  exactly('i-mingcute-list-ordered-line', 'list', 'ordered'),
  { icon: 'i-mingcute-back-line', action: 'undo' },
  { icon: 'i-mingcute-forward-line', action: 'redo' },
  { icon: 'i-mingcute-minimize-line', action: 'insertDivider' },
  { icon: 'i-mingcute-pic-line', action: 'insertImage' },
  format('i-mingcute-heading-1-line', 'header', 'H1', 1),
  exactly('X₂', 'script', 'sub'),
  exactly('X²', 'script', 'super'),
  exactly('i-mingcute-indent-increase-line', 'indent', '+1'),
  exactly('i-mingcute-indent-decrease-line', 'indent', '-1'),
]
