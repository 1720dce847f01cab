/*
 * Checks how HTML from the server becomes the nodes that the app shows, and how it becomes plain
 * preview text. `prepareRichText` takes the HTML and a function that completes or refuses each
 * link; `outline` then writes the resulting tree as one line, so that a whole result can be
 * compared at once.
 */
import type { HtmlNode } from '@/common/utils/rich-text/parse'
import { expect, it } from 'vitest'
import { htmlToText } from '@/common/utils/html-to-text'
import { prepareRichText } from '@/common/utils/rich-text'

/** Elements as `name(attributes)[children]`, so that no text can pass for one. */
function outline(nodes: HtmlNode[]): string {
  return nodes.map(node => 'text' in node
    ? node.text
    : `${node.name}(${Object.entries(node.attrs).map(pair => pair.join('=')).join(' ')})[${outline(node.children)}]`).join('')
}

/**
 * Comes last in a picture's style, so that its height overrides one given earlier.
 */
const fitted = 'max-width:100%;height:auto'
const picture = `alt= style=vertical-align:top;${fitted}`

// Each row holds a name, the HTML and the expected outline. Removing `<x>` must not join the rest
// into a new tag, so that row ends as text. `posit\69on` is `position` with a CSS escape.
// `constructor` appears as a class and as an entity because a lookup in a plain object would find
// the inherited property.
it.each([
  ['keeps text and its looks', '<p style="color:red">Fresh <b>fruit</b></p>', 'p(style=color:red)[Fresh b()[fruit]]'],
  ['keeps a bracket that is text', '<p>价格 <100 元</p><p>1 < 2 > 0</p>a<b', 'p()[价格 <100 元]p()[1 < 2 > 0]a<b'],
  ['drops scripts with their text', 'a<script>steal("<b>")</script>b<SCRIPT src=x></SCRIPT >c<!-- <i> -->', 'abc'],
  ['drops frames, and keeps what other unknown tags hold', '<!DOCTYPE html><iframe src="https://elsewhere"></iframe><form><o:p>a</o:p></form>', 'a'],
  ['drops handlers and links', '<a title=">" href="javascript:steal()" onmouseover=steal()>a</a>', 'a()[a]'],
  ['makes no tag of the rest of another', '<<x>img src=x onerror=steal()>', '<img src=x onerror=steal()>'],
  ['drops script URLs', '<img src="javascript:steal()">', `img(${picture})[]`],
  ['completes pictures', '<IMG src="/a.png?b=1&amp;c=2"/>x', `img(src=https://host/a.png?b=1&c=2 ${picture})[]x`],
  ['lets nothing leave the flow', '<p style="POSITION:fixed;inset:0;z-index:9;transform:scale(9);posit\\69on:fixed;color:red!important">a</p>', 'p(style=color:red)[a]'],
  ['lets no style run', '<p style="background:url(javascript:steal());width:expression(steal())">a</p>', 'p()[a]'],
  ['knows the editor\'s classes only', '<p class="fixed inset-0 ql-align-center ql-size-large constructor">a</p>', 'p(style=text-align:center;font-size:1.5em)[a]'],
  ['keeps a check list\'s boxes', '<ul data-checked="false"><li>a</li></ul>', 'ul(style=padding-left:1.5em;list-style-type:\'☐ \')[li()[a]]'],
  ['frees the height of a wide picture', '<img style="width:750px;height:400px!important;min-width:750px">', `img(alt= style=vertical-align:top;width:750px;${fitted})[]`],
  ['keeps a small picture small', '<img style="height:20px">', `img(alt= style=vertical-align:top;max-height:20px;${fitted})[]`],
  ['bears missing and stray ends', '</div><p>a<p><b>b</p>c', 'p()[a]p()[b()[b]]c'],
  ['keeps indents and empty lines', '<p>&nbsp;</p><p>&#160;&emsp;a</p>', 'p()[\u00A0]p()[\u00A0\u2003a]'],
  ['reads characters by name and number', '&mdash;&#x2714;&#128512;&#0;&#99999999;&constructor;', '—✔😀\uFFFD\uFFFD&amp;constructor;'],
  ['reads them once', '&amp;lt;b&amp;gt; &lt;b&gt; A&B', '&amp;lt;b&amp;gt; <b> A&amp;B'],
  ['bears nothing', null, ''],
])('%s', (_, html, clean) => {
  // Only paths with a leading slash get the host; other links come back unchanged.
  expect(outline(prepareRichText(html, path => path.startsWith('/') ? `https://host${path}` : path))).toBe(clean)
})

it('leaves out every picture that the link refuses', () => {
  const own = 'https://host/a.png'
  const spy = 'https://spy.example/a.png'
  // The capitals, space and quotes in `URL( '` are valid CSS, so a search for plain `url(` would
  // miss the picture.
  const html = [own, spy].map(url => `<img src="${url}"><p style="background:URL( '${url}')">a</p>`)
  const clean = outline(prepareRichText(`${html.join('')}<p style="background:image-set('${spy}' 1x)">a</p>`, path => path.startsWith(own) ? path : ''))
  // Three parts mean two finds: the accepted address survives once as an image and once as a
  // background.
  expect(clean.split(own)).toHaveLength(3)
  expect(clean).not.toContain('spy.example')
})

it('bears endless nesting and endless tags', () => {
  // `outline` recurses as well, so a result that kept all 20,000 levels could exhaust the stack
  // here too. The long attribute list would exceed the test's time if reading it took quadratic
  // time.
  expect(outline(prepareRichText(`${'<div>'.repeat(20_000)}<p ${'a '.repeat(50_000)}>end`))).toContain('end')
})

it('previews the words of HTML, and what only looks like a tag', () => {
  // Unlike the rich text, the preview holds a bare `&`, and nothing is put between two paragraphs.
  expect(htmlToText('<p style="color:red">满<b>100</b>减 15&nbsp;元</p><p>价格<100 &amp; >50</p>')).toBe('满100减 15\u00A0元价格<100 & >50')
})
