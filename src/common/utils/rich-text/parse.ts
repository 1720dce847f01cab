import { parseAttr, parseTag } from 'xss'

interface HtmlText { type: 'text', text: string }
export interface HtmlElement { name: string, attrs: Record<string, string>, children: HtmlNode[] }
export type HtmlNode = HtmlText | HtmlElement

const voidTags = new Set('area base br col embed hr img input link meta source track wbr'.split(' '))

/** Tags whose end may be left out, and which of them each one ends. */
const endedBy = new Map(Object.entries({ p: ['p'], li: ['li'], td: ['td', 'th'], th: ['td', 'th'], tr: ['td', 'th', 'tr'] }))

/** Nobody writes more than this; hostile input could overflow the stack, or keep the parser busy for minutes. */
const maxDepth = 64
const maxWordsInTag = 400

function attributesOf(tag: string) {
  const attrs: Record<string, string> = {}
  const words = tag.slice(0, -1).split(/\s+/).slice(1, maxWordsInTag)
  parseAttr(words.join(' ').replace(/(["' ])\/$/, '$1'), (name, value) => {
    attrs[name] ??= value
    return ''
  })
  return attrs
}

/** Any text as a tree. Nothing is cleaned yet. A "<" that begins no tag is text. */
export function parseHtml(html: string) {
  const root: HtmlElement = { name: '', attrs: {}, children: [] }
  const open = [root]
  const current = () => open[open.length - 1]

  function addText(text: string) {
    if (text)
      current().children.push({ type: 'text', text })
    return ''
  }

  function start(name: string, tag: string) {
    while (endedBy.get(name)?.includes(current().name))
      open.pop()
    const element = { name, attrs: attributesOf(tag), children: [] }
    current().children.push(element)
    if (!voidTags.has(name) && !tag.endsWith('/>') && open.length < maxDepth)
      open.push(element)
  }

  function end(name: string) {
    const depth = open.map(element => element.name).lastIndexOf(name)
    if (depth > 0)
      open.length = depth
  }

  parseTag(html.replace(/<!--[\s\S]*?(?:-->|$)/g, ''), (_source, _position, name, tag, isClosing) => {
    if (!/^<\/?[a-z!?]/i.test(tag) || !tag.endsWith('>'))
      addText(tag)
    else if (/^[a-z]/.test(name))
      isClosing ? end(name) : start(name, tag)
    return ''
  }, addText)
  return root.children
}
