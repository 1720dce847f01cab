import type { HtmlElement, HtmlNode } from './parse'
import { decodeEntities } from './entities'
import { parseHtml } from './parse'
import { cleanStyle, editorStyle, pictureStyle, styleText } from './styles'

type Link = (path: string) => string

/** Elements that go with everything inside them. Of any other unknown element the content stays. */
const droppedTags = new Set('audio iframe math noscript object script select style svg template textarea title video'.split(' '))

const allowedTags = new Set(('a abbr article b blockquote br caption center code col colgroup dd del div dl dt em fieldset h1 h2 h3 h4 h5 h6 hr i img ins '
  + 'label legend li mark ol p pre q s section small span strong sub sup table tbody td tfoot th thead tr u ul').split(' '))

const numericAttributes = ['colspan', 'height', 'rowspan', 'span', 'start', 'width']

const decodeAttribute = (value = '') => decodeEntities(value).trim()

/** The view decodes texts once more, but knows few entities, and makes a common space of "&nbsp;", so that indents and empty lines are lost. */
const forView = (text: string) => decodeEntities(text).replace(/&/g, '&amp;')

function cleanAttributes({ name, attrs }: HtmlElement, link: Link) {
  const clean = Object.fromEntries(numericAttributes.filter(key => /^[\d.]+(?:%|px)?$/.test(attrs[key] ?? '')).map(key => [key, attrs[key]]))
  let style = { ...editorStyle(name, attrs), ...cleanStyle(decodeAttribute(attrs.style), link) }
  if (name === 'img') {
    const src = link(decodeAttribute(attrs.src))
    if (/^(?:https?:|\/|data:image\/)/i.test(src))
      clean.src = src
    clean.alt = decodeAttribute(attrs.alt)
    style = pictureStyle(style, clean)
  }
  return Object.keys(style).length ? { ...clean, style: styleText(style) } : clean
}

function cleanNodes(nodes: HtmlNode[], link: Link): HtmlNode[] {
  return nodes.flatMap((node): HtmlNode[] => {
    if ('text' in node)
      return [{ ...node, text: forView(node.text) }]
    if (droppedTags.has(node.name))
      return []
    const children = cleanNodes(node.children, link)
    return allowedTags.has(node.name) ? [{ name: node.name, attrs: cleanAttributes(node, link), children }] : children
  })
}

/**
 * Sanitises HTML of the server, a merchant or a user down to text, pictures and their styles. Returns nodes for
 * `<rich-text>`, so that no second parser can read it in another way. `link` completes the URLs of pictures, and
 * gives nothing for one that must not be loaded.
 */
export const prepareRichText = (html: string | null | undefined, link: Link = path => path) => cleanNodes(parseHtml(String(html ?? '')), link)
