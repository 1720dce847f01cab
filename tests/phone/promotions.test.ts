/*
 * Drives the app through four flows: a post and its comment, a course video and a live room, an
 * invitation poster, and coupons to share. Each test starts its own logged-in phone, waits for the
 * home tab, then opens the page under test by running `uni.navigateTo` in the script layer. Taps
 * and typing go to the view that `phone.screen` returns, while calls to the system show up in
 * `phone.toasts`, in dialogs that `phone.answer` settles, or in the `plus` members that a test
 * supplies.
 */
import { expect } from 'vitest'
import { readPicture } from '../read-picture'
import { native } from './native'
import { test } from './phone'
import { isIPhone } from './system'

test('writes in the editor, and comments on a post', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/user/discuss/add' })`)
  const form = await phone.screen('pages/user/discuss/add')
  await form.click('[data-test=picker-field]')
  await form.locator('uni-button:visible', { hasText: '确认' }).click()
  await form.locator('[data-test=title] input').fill('标题')
  await form.click('.ql-editor')
  await form.click('[data-test=insertDate]')
  // The inserted date is recognised by the current year alone, so its exact format does not matter
  // here.
  await form.locator('.ql-editor', { hasText: String(new Date().getFullYear()) }).waitFor()
  await form.locator('uni-button', { hasText: '发布' }).click()
  // The form was given no cover, so the toast that asks for one is the expected end of this
  // attempt.
  await expect.poll(() => phone.toasts).toContain('请上传封面') // the editor's text has been read

  phone.run(`uni.navigateTo({ url: '/pages/user/discuss/info?id=1' })`)
  const post = await phone.screen('pages/user/discuss/info')
  await post.click('[data-test=write]')
  await post.locator('[data-test=draft] input').fill('学会了')
  await post.locator('uni-button:not(.opacity-60)', { hasText: '发送' }).waitFor() // the script knows what was typed
  phone.back() // closes the comment box, and keeps what was written
  // Finding the text on the write field shows that the draft outlived the box; the same click
  // opens the box again.
  await post.locator('[data-test=write]', { hasText: '学会了' }).click()
  await post.locator('uni-button', { hasText: '发送' }).click()
  await post.locator('[data-test=comment]', { hasText: '学会了' }).waitFor()
})

test('a course\'s video lies beneath its controls; a live room says where it opens', async ({ start, skip }) => {
  skip(isIPhone, 'this WebKit plays no videos')
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/course/detail?id=2' })`)
  const course = await phone.screen('pages/course/detail')
  // Browsers may refuse to play sound without a user's gesture, hence `muted`. With `loop` a short
  // video cannot end, and so pause, before the click below.
  await course.locator('video').evaluate((video: HTMLVideoElement) => Object.assign(video, { loop: true, muted: true }).play())
  // The mark must be gone before the click, or the wait after the click could be met by the mark
  // from before playback.
  await course.locator('[data-test=paused]').waitFor({ state: 'hidden' })
  await course.click('video')
  await course.locator('[data-test=paused]').waitFor()

  phone.run(`uni.navigateTo({ url: '/pages/liveBroadcast/index' })`)
  await (await phone.screen('pages/liveBroadcast/index')).click('[data-test=room]')
  await expect.poll(() => phone.toasts).toContain('请在微信小程序中观看直播')
})

test('the invitation becomes a poster even without its background, which is saved and sent to the timeline', async ({ start }) => {
  // Both are filled by the `plus` members below. `push` returns the new length, so the first saved
  // picture is reported with `count: 1`.
  const [saved, sent] = [[] as string[], [] as object[]]
  const wechat = { id: 'weixin', authenticated: true, send: (message: object) => sent.push(message) }
  // `getImageInfo` fails on every call, which is how the poster comes to lack its background.
  const phone = await start({
    loggedIn: true,
    plus: {
      io: native({ convertLocalFileSystemURL: (path: string) => path, getImageInfo: ({ fail }: any) => fail({ code: 1, message: 'no picture' }) }),
      gallery: native({ save: (path: string, done: (result: object) => void) => done({ count: saved.push(path) }) }),
      share: native({ getServices: (done: (services: object[]) => void) => done([wechat]) }),
    },
  })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/invite/index' })`)
  const invitation = await phone.screen('pages/invite/index')
  // Kept for comparison with the link that is read out of the finished poster.
  const code = (await invitation.textContent('[data-test=invite-code]'))!.trim()
  await invitation.click('text=分享邀请好友')

  const poster = await phone.screen('pages/invite/AppInvite')
  // The file is looked up in the invitation's view, not in the poster's, and the last one written
  // is taken.
  const file = await invitation.evaluate('writtenFiles.at(-1)')
  // The equals sign is percent-encoded inside the link: for a code AB12 it must contain
  // `salt%3DAB12`.
  expect(await readPicture(poster, `data:image/png;base64,${file}`)).toEqual({ link: expect.stringContaining(`salt%3D${code}`), width: 750, height: 1448, isFilled: true })
  await poster.click('text=保存到相册')
  await phone.answer('确定') // why the app asks for the album
  await expect.poll(() => saved).toEqual([expect.stringMatching(/canvas\/\d+\.png$/)])
  await poster.click('text=分享邀请好友')
  await poster.click('[data-test=WXSceneTimeline]')
  // The message must carry the very file that was saved. The array also has to match in length, so
  // a second message would fail the test.
  await expect.poll(() => sent).toMatchObject([{ type: 'image', pictures: [expect.stringContaining(saved[0])], extra: { scene: 'WXSceneTimeline' } }])
})

test('a chosen coupon comes back to its row: one code with its link, several as a list', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/advanceShare/index' })`)
  // A locator is resolved anew at each use, so `row` still works after the app has redrawn the
  // row.
  const row = (await phone.screen('pages/advanceShare/index')).locator('[data-test=code-row]', { hasText: '全平台' })
  // Opens the coupon list by the text that the row's box shows at the moment, picks a coupon, and
  // waits until the row's page is on top again. Without that last wait the next step could act
  // while the list still covers the row.
  async function choose(box: string, coupon: string) {
    await row.getByText(box).click()
    await (await phone.screen('pages/advanceShare/selectCoupon')).locator('[data-test=coupon]', { hasText: coupon }).getByText('选择').click()
    await phone.screen('pages/advanceShare/index')
  }
  await choose('请选择优惠券', '好友立减券')
  expect(await row.locator('[data-test=code]').textContent()).toMatch(/^\w{16}$/)
  // After the first choice the box shows that coupon's name, so the name now serves to find it.
  await choose('好友立减券', '三人分享装')
  await row.getByText('查看券码和链接').click()
  // `nth` counts from zero, so this waits for a third record.
  await (await phone.screen('pages/advanceShare/list')).locator('[data-test=share-record]').nth(2).waitFor()
})
