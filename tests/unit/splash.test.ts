/*
 * Checks the splash screen's decisions: whether it shows, given the settings and the record of the
 * last time, after how many seconds it ends, and which page its link opens.
 */
import type { SplashOption } from '@/common/utils/splash'
import { expect, it } from 'vitest'
import { decideSplash, splashSeconds, splashTarget } from '@/common/utils/splash'

const option = (changed: SplashOption = {}): SplashOption => ({ open: true, openType: 1, showType: 1, timing: 5, imgList: [{ url: 'a' }], ...changed })
const two = { openType: 2, imgList: [{ url: 'a' }, { url: 'b' }] }

// The third column is the remembered record. Codes may come as text, so '1' equals 1 and the
// picture is not new. With a count of 2, one earlier display still allows another and two do not.
it.each<[string, SplashOption, SplashOption | undefined, boolean]>([
  ['nothing configured', {}, undefined, false],
  ['no pictures', option({ imgList: [] }), undefined, false],
  ['a first start', option(), undefined, true],
  ['the same picture again', option({ openType: '1', showType: '1' }), option(), false],
  ['a new first picture', option({ imgList: [{ url: 'b' }] }), option(), true],
  ['one picture more', option(two), option({ openType: 2 }), true],
  ['the same two', option(two), option(two), false],
  ['the second of two starts', option({ showType: 2, showCount: 2 }), { displayedNumber: 1 }, true],
  ['the third of two starts', option({ showType: 2, showCount: 2 }), { displayedNumber: 2 }, false],
  ['a count of none', option({ showType: 2, showCount: 0 }), undefined, true],
])('%s', (_, now, last, show) => {
  expect(decideSplash(now, last).show).toBe(show)
})

// The third column is the index of the current picture; `undefined` means that no countdown runs
// yet. A negative time is raised to 1 and a missing one becomes 3.
it.each<[string, SplashOption, number, number | undefined]>([
  ['counts from the start', option(), 0, 5],
  ['always ends', option({ timing: -1 }), 0, 1],
  ['ends without a time', option({ timing: undefined }), 0, 3],
  ['waits for the last picture', option(two), 0, undefined],
  ['ends after the last picture', option(two), 1, 3],
  ['ends a single picture that asks to be swiped', option({ openType: 2 }), 0, 3],
])('%s', (_, now, current, seconds) => {
  expect(splashSeconds(now, current)).toBe(seconds)
})

it('completes the path of a shared link', () => {
  // Only a link that is encoded as a whole is decoded. Decoding `%26` in a plain path would cut
  // the name at the `&`.
  expect(['goods/info/index?id=3', '/order/index', '/pages/order/index?name=A%26B', '%2Fpages%2Forder%2Findex'].map(splashTarget))
    .toEqual(['/pages/goods/info/index?id=3', '/pages/order/index', '/pages/order/index?name=A%26B', '/pages/order/index'])
})
