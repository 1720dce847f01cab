/** Elements that go with everything inside them. */
const dropped = /<(script|style|iframe|object|embed|noscript|template|svg|math)\b[\s\S]*?<\/\1\s*>/gi
const tag = /<(\/?)([a-z][a-z0-9]*)\b((?:"[^"]*"|'[^']*'|[^"'>])*)>/gi
const attribute = /([a-z-]+)\s*=\s*("[^"]*"|'[^']*'|[^\s"'>]+)/gi

const allowedTags = new Set(('a abbr b blockquote br code col colgroup dd del div dl dt em fieldset h1 h2 h3 h4 h5 h6 hr i img ins label legend li ol p q s section '
  + 'small span strong sub sup table tbody td tfoot th thead tr u ul video').split(' '))
const allowedAttributes = new Set(['alt', 'class', 'colspan', 'height', 'rowspan', 'src', 'style', 'width'])

function isSafe(name: string, value: string) {
  return allowedAttributes.has(name) && (name !== 'src' || /^(?:https?:|\/|data:image\/)/i.test(value)) && !/javascript:|expression\(/i.test(value)
}

/**
 * HTML of the server or of a merchant, cut down to text, pictures and their looks. Pictures never grow wider than their
 * page; `link` completes the addresses of pictures on the file host.
 */
export function prepareRichText(html: string | null | undefined, link: (path: string) => string = path => path) {
  return (html ?? '').replace(/<!--[\s\S]*?-->|<[^>]*$/g, '').replace(dropped, '').replace(tag, (_, slash: string, name: string, rest: string) => {
    const element = name.toLowerCase()
    if (!allowedTags.has(element))
      return ''
    if (slash)
      return `</${element}>`
    const attributes: Record<string, string> = {}
    for (const [, key, quoted] of rest.matchAll(attribute)) {
      const attributeName = key.toLowerCase()
      const text = quoted.replace(/^["']|["']$/g, '').trim()
      const value = attributeName === 'src' ? link(text) : text
      if (isSafe(attributeName, value))
        attributes[attributeName] = value.replace(/"/g, '&quot;')
    }
    if (element === 'img')
      attributes.style = `max-width:100%;height:auto;vertical-align:top;${attributes.style ?? ''}`
    return `<${[element, ...Object.entries(attributes).map(([key, value]) => `${key}="${value}"`)].join(' ')}>`
  })
}
