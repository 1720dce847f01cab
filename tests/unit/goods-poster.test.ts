import { afterEach, expect, it, vi } from 'vitest'
import { cutToWidth, fitPicture, wrapCanvasText } from '@/common/hooks/use-canvas'
import { shareLink, shareToWechat } from '@/common/platform/share'
import { settings } from '@/common/settings'
import { nameLines } from '@/components/goods/goods-page/poster'
import { navBarColour } from '@/pages/classify/goods/info/nav-bar-colour'

/** Latin letters half as wide as others. */
const measureText = (text: string) => ({ width: [...text].reduce((sum, character) => sum + (/[\x20-\x7E]/.test(character) ? 7 : 14), 0) })
const context = { measureText } as Pick<UniApp.CanvasContext, 'measureText'>

// 56 pixels hold four wide characters, and 60 hold no more, since a fifth needs 70. Spaces at a
// break between wide characters are dropped, a word wider than the line is not split, and an empty
// text still takes up one row.
it.each([
  ['一二三四五六', 56, ['一二三四', '五六']],
  ['一二三四五六七八九', 60, ['一二三四', '五六七八', '九']],
  ['hello world', 56, ['hello ', 'world']],
  ['一 incomprehensibilities 二', 56, ['一 ', 'incomprehensibilities 二']],
  ['一二三四 五', 56, ['一二三四', '五']],
  ['一二三四  五六 ', 56, ['一二三四', '五六 ']],
  ['', 56, ['']],
])('breaks "%s" at %s pixels', (text, w, row) => {
  expect(wrapCanvasText(context, { w, text, lineHeight: 20 })).toEqual({ row, textHeight: row.length * 20 })
})

it('cuts a text to a width, and measures a huge one only a few times', () => {
  // The dots count towards the width: they take 21 of 56 pixels, and the 35 left hold two
  // characters of 14. The emoji must be cut as whole characters, not between the two code units
  // each consists of.
  expect(['一二三四', '一二三四五', '🍎🍎🍎🍎🍎'].map(text => cutToWidth(context, text, 56))).toEqual(['一二三四', '一二...', '🍎🍎...'])
  const counting = { measureText: vi.fn(measureText) }
  const huge = 'ab 酒'.repeat(25_000)
  expect(cutToWidth(counting, huge, 56)).toBe('ab 酒...')
  wrapCanvasText(counting, { w: 56, text: huge })
  // The limit covers both calls on 100,000 characters, so neither may measure character by
  // character or row by row.
  expect(counting.measureText.mock.calls.length).toBeLessThan(30)
})

it('ends a long name after two lines', () => {
  expect(nameLines(context, '云南高山蓝莓')).toHaveLength(1)
  const [, second, third] = nameLines(context, '云南高山蓝莓鲜果大果一百二十五克装四盒顺丰冷链到家')
  expect(second).toMatch(/^.+\.{3}$/)
  expect(third).toBeUndefined()
})

// A picture of 200 by 100 goes into a square of 100. To cover it, the scale is 1 and x is (100 -
// 200) / 2 = -50; to be contained, the scale is 0.5 and 25 stays free above. Without a fit it is
// stretched.
it.each([
  ['cover', [-50, 0, 200, 100]],
  ['contain', [0, 25, 100, 50]],
  ['none', [-50, 0, 200, 100]],
  [undefined, [0, 0, 100, 100]],
] as const)('fits a picture: %s', (fit, place) => {
  expect(fitPicture({ x: 0, y: 0, w: 100, fit, size: { w: 200, h: 100 } })).toEqual(place)
})

const { shareBase } = settings
// The settings object is shared, so an address changed by one test has to be put back.
afterEach(() => void (settings.shareBase = shareBase))

// An empty text is left out, but 0 is a value and stays.
it('shares a page with the values that say something', () => {
  expect(shareLink('/pages/a', { id: 12, storeId: '', pc: 0 })).toBe('/pages/a?id=12&pc=0')
  expect(shareLink('/pages/a')).toBe('/pages/a?')
})

// However the base is written, with a slash, a hash or a whole route, it is cut back to the same
// start before the page is added.
it.each(['https://a.example/shop', 'https://a.example/shop/', 'https://a.example/shop/#', 'https://a.example/shop/#/pages/tabbar/index'])('links to pages of the browser version at %s', (shareBase) => {
  settings.shareBase = shareBase
  expect(shareLink('/pages/a', { id: 12 })).toBe('https://a.example/shop/#/pages/a?id=12')
})

it('describes a shared page in plain words', () => {
  shareToWechat('WXSceneSession', '/pages/a', { title: '茶馆', appDesc: '<p>茶&amp;酒</p>' })
  expect(uni.share).toHaveBeenCalledWith(expect.objectContaining({ title: '茶馆', summary: '茶&酒' }))
})

it('lets the pictures shine through the navigation bar until they have gone', () => {
  expect([44, 94, 145].map(navBarColour)).toEqual(['transparent', 'rgba(255, 255, 255,0.50)', '#fff'])
})
