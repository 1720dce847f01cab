/* eslint-disable antfu/no-top-level-await -- a script, nobody imports it */
/**
 * Draws the icon font of the app and the two lists of its names: one for native views, one for web views.
 * To add or change an icon, edit the table and run `node build/icon-font.mjs`.
 */
import { Buffer } from 'node:buffer'
import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'
import openPathKit from 'pathkit-wasm'
import svg2ttf from 'svg2ttf'

/**
 * Servers name icons by these class names, and the native tab bar by their code points: never change either.
 * The third column is an icon of the MingCute set, or a path in a box of 24 × 24.
 * The corner marks (jiaobiao) stay solid: goods cards write a word on them.
 */
const icons = [
  ['icon-jiaobiao1', 0xE600, 'M2 6h15a5 5 0 0 1 5 5v7H7a5 5 0 0 1-5-5z'],
  ['icon-dianpu', 0xE601, 'store-2-line'],
  ['icon-gouwuche', 0xE602, 'shopping-cart-2-line'],
  ['icon-jiaobiao2', 0xE603, 'tag-chevron-fill'],
  ['icon-gouwuche2', 0xE604, 'shopping-cart-2-fill'],
  ['icon-gonggao-laba', 0xE605, 'announcement-line'],
  ['icon-jia', 0xE606, 'add-line'],
  ['icon-jiaobiao3', 0xE607, 'M19.9 15.3A3.7 3.7 0 0 1 15.3 19.9A3.7 3.7 0 0 1 8.7 19.9A3.7 3.7 0 0 1 4.1 15.3A3.7 3.7 0 0 1 4.1 8.7A3.7 3.7 0 0 1 8.7 4.1A3.7 3.7 0 0 1 15.3 4.1A3.7 3.7 0 0 1 19.9 8.7A3.7 3.7 0 0 1 19.9 15.3z'],
  ['icon-tongzhi', 0xE608, 'notification-line'],
  ['icon-sousuo', 0xE609, 'search-line'],
  ['icon-shouye', 0xE60A, 'home-4-fill'],
  ['icon-a-fenlei1', 0xE60B, 'classify-2-fill'],
  ['icon-a-gouwuche1', 0xE60C, 'shopping-cart-1-fill'],
  ['icon-wode', 0xE60D, 'user-3-fill'],
  ['icon-xiaoxi', 0xE60E, 'chat-1-line'],
  ['icon-shezhi', 0xE60F, 'settings-3-line'],
  ['icon-a-Group2Copy', 0xE610, 'more-1-fill'],
  ['icon-shoucang', 0xE611, 'star-line'],
  ['icon-dingdanxiangqingkefuicon', 0xE612, 'service-line'],
  ['icon-lujing', 0xE613, 'route-line'],
  ['icon-shoucang1', 0xE614, 'heart-line'],
  ['icon-shoucang2', 0xE615, 'heart-fill'],
  ['icon-fenxiang', 0xE616, 'share-forward-line'],
  ['icon-shifang', 0xE617, 'unlock-line'],
  ['icon-zhuanzhang', 0xE618, 'exchange-cny-line'],
  ['icon-zhuanhuan', 0xE619, 'transfer-3-line'],
  ['icon-check', 0xE61A, 'check-circle-fill'],
  ['icon-banyuan', 0xE61B, 'M12 2a10 10 0 0 0 0 20z'],
  ['icon-youbanyuan', 0xE61C, 'M12 2a10 10 0 0 1 0 20z'],
  ['icon-gou', 0xE63B, 'check-fill'],
  ['icon-ERP_gengxin', 0xE665, 'refresh-2-line'],
  ['icon-jiahao2fill', 0xE728, 'add-circle-fill'],
  ['icon-jianshao', 0xE8B1, 'minus-circle-line'],
]

const em = 1024
const ascent = 896
const scale = em / 24

const require = createRequire(import.meta.url)

const mingcute = require('@iconify-json/mingcute/icons.json').icons

const PathKit = await openPathKit({ wasmBinary: await readFile(require.resolve('pathkit-wasm/bin/pathkit.wasm')) })

function attributes(tag) {
  return Object.fromEntries(Array.from(tag.matchAll(/([\w-]+)="([^"]*)"/g), ([, name, value]) => [name, value]))
}

/** A font knows filled outlines only, so a stroke becomes the area it covers. */
function outline({ d, fill, stroke, ...style }) {
  const area = PathKit.FromSVGString(d).transform(scale, 0, 0, 0, -scale, ascent, 0, 0, 1)
  if (!stroke)
    return area

  const line = area.copy().stroke({
    width: scale * Number(style['stroke-width'] ?? 1),
    cap: PathKit.StrokeCap[(style['stroke-linecap'] ?? 'butt').toUpperCase()],
    join: PathKit.StrokeJoin[(style['stroke-linejoin'] ?? 'miter').toUpperCase()],
  })
  return fill === 'none' ? line : line.addPath(area)
}

function draw(icon) {
  const body = icon.startsWith('M') ? `<path d="${icon}"/>` : mingcute[icon]?.body
  if (!body)
    throw new Error(`MingCute has no icon "${icon}"`)
  const group = attributes(body.match(/<g[^>]*>/)?.[0] ?? '')
  const drawing = PathKit.NewPath()
  for (const [path] of body.matchAll(/<path[^>]*>/g))
    drawing.addPath(outline({ ...group, ...attributes(path) }))
  return drawing.toSVGString()
}

const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="iconfont" horiz-adv-x="${em}">
<font-face font-family="iconfont" units-per-em="${em}" ascent="${ascent}" descent="${ascent - em}"/>
<missing-glyph/>
${icons.map(([name, code, icon]) => `<glyph glyph-name="${name}" unicode="&#${code};" d="${draw(icon)}"/>`).join('\n')}
</font></defs></svg>`

const hex = code => code.toString(16).toUpperCase()

const glyphs = `// Written by build/icon-font.mjs
export const iconFontGlyphs: Record<string, string> = {
${icons.map(([name, code]) => `  '${name}': '\\u${hex(code)}',`).join('\n')}
}
`

const styles = `// Written by build/icon-font.mjs
@font-face {
  font-family: iconfont;
  src: url('@/static/font/iconfont.ttf') format('truetype');
}

.iconfont {
  font-family: iconfont;
  font-style: normal;
  font-weight: normal;
  line-height: 1;
  -webkit-font-smoothing: antialiased;
}

${icons.map(([name, code]) => `.${name}:before { content: '\\${hex(code)}'; }`).join('\n')}
`

async function write(path, content) {
  const file = fileURLToPath(new URL(`../src/${path}`, import.meta.url))
  await mkdir(dirname(file), { recursive: true })
  await writeFile(file, content)
}

// A fixed date keeps the file the same until a drawing changes
await write('static/font/iconfont.ttf', Buffer.from(svg2ttf(font, { ts: 0, copyright: 'Icons: MingCute, Apache License 2.0' }).buffer))
await write('subNVue/glyphs.ts', glyphs)
await write('common/styles/iconfont.scss', styles)
