type Style = Record<string, string>

/** Looks only: nothing here takes an element out of the flow, moves it or lifts it above others. */
const allowedProperty = new RegExp(`^(?:${[
  '(?:background|border|flex|font|list-style|margin|padding|text)(?:-[a-z-]+)?',
  '(?:max-|min-)?(?:width|height)',
  'align-items|align-self|box-shadow|box-sizing|clear|color|direction|display|float|gap|justify-content',
  'letter-spacing|line-height|opacity|overflow-wrap|table-layout|vertical-align|white-space|word-break|word-wrap',
].join('|')})$`)

const unsafeValue = /[\\{}<>@]|\/\*|expression|script:|image-set|url\((?!\s*["']?https?:\/\/)/i

/** The URLs of a value's pictures, each up to its bracket. */
const picturesOf = (value: string) => value.split(/url\(\s*["']?/i).slice(1)

/** The harmless declarations of a style attribute. Those with a picture to which `link` gives no URL are left out. */
export function cleanStyle(text = '', link: (path: string) => string): Style {
  return Object.fromEntries(text.split(';').flatMap((declaration) => {
    const [name, ...rest] = declaration.split(':')
    const property = name.trim().toLowerCase()
    const value = rest.join(':').split('!')[0].trim()
    return value && allowedProperty.test(property) && !unsafeValue.test(value) && picturesOf(value).every(link) ? [[property, value]] : []
  }))
}

export const styleText = (style: Style) => Object.entries(style).map(([property, value]) => `${property}:${value}`).join(';')

/** What the back office's editor means by its classes. */
const editorClasses = new Map<string, Style>([
  ['ql-align-center', { 'text-align': 'center' }],
  ['ql-align-right', { 'text-align': 'right' }],
  ['ql-align-justify', { 'text-align': 'justify' }],
  ['ql-direction-rtl', { direction: 'rtl' }],
  ['ql-size-small', { 'font-size': '0.75em' }],
  ['ql-size-large', { 'font-size': '1.5em' }],
  ['ql-size-huge', { 'font-size': '2.5em' }],
  ['ql-font-serif', { 'font-family': 'serif' }],
  ['ql-font-monospace', { 'font-family': 'monospace' }],
  ...[1, 2, 3, 4, 5, 6, 7, 8].map((level): [string, Style] => [`ql-indent-${level}`, { 'margin-left': `${level * 2}em` }]),
])

const tagStyles = new Map<string, Style>([
  ['blockquote', { 'margin': '0.4em 0', 'padding-left': '1em', 'border-left': '4px solid #ccc' }],
  ['pre', { 'padding': '0.4em 0.8em', 'border-radius': '4px', 'background': '#f0f0f0', 'white-space': 'pre-wrap' }],
  ['ol', { 'padding-left': '1.5em' }],
  ['ul', { 'padding-left': '1.5em' }],
  ['table', { 'border-collapse': 'collapse' }],
])

/** The editor's lists of things to tick off, by their `data-checked`. */
const tickMarks = new Map([['true', '\'☑ \''], ['false', '\'☐ \'']])

/** How an element looks in the editor. Classes become styles, so that no class of the app's own can be borrowed. */
export function editorStyle(tag: string, attrs: Record<string, string>): Style {
  const marker = attrs['data-list'] === 'bullet' ? 'disc' : tickMarks.get(attrs['data-checked'])
  return Object.assign({}, tagStyles.get(tag), marker && { 'list-style-type': marker }, ...(attrs.class ?? '').split(' ').map(name => editorClasses.get(name)))
}

/** A picture is never wider than its box, and keeps its proportions: a height without a width is only a limit. */
export function pictureStyle({ height, 'min-width': _width, 'min-height': _height, 'max-height': _limit, ...style }: Style, attrs: Record<string, string>): Style {
  const limit = !style.width && !attrs.width && (height ?? (attrs.height && `${Number.parseFloat(attrs.height)}px`))
  return { 'vertical-align': 'top', ...style, ...limit && { 'max-height': limit }, 'max-width': '100%', 'height': 'auto' }
}
