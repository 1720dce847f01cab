import jsQR from 'jsqr'
import { expect } from 'vitest'
import { native } from './native'
import { test } from './phone'

test('writes in the editor, and comments on a post', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/user/discuss/add' })`)
  const form = await phone.screen('pages/user/discuss/add')
  await form.click('[data-test=picker-field]')
  await form.locator('uni-button:visible', { hasText: '确定' }).click()
  await form.locator('[data-test=title] input').fill('标题')
  await form.click('.ql-editor')
  await form.click('[data-test=insertDate]')
  await form.locator('.ql-editor', { hasText: String(new Date().getFullYear()) }).waitFor()
  await form.locator('uni-button', { hasText: '发布' }).click()
  await expect.poll(() => phone.toasts).toContain('请上传封面') // the editor's text has been read

  phone.run(`uni.navigateTo({ url: '/pages/user/discuss/info?id=1' })`)
  const post = await phone.screen('pages/user/discuss/info')
  await post.click('[data-test=write]')
  await post.locator('[data-test=draft] input').fill('学会了')
  await post.locator('uni-button', { hasText: '发送' }).click()
  await post.locator('[data-test=comment]', { hasText: '学会了' }).waitFor()
})

test('a course\'s video lies beneath its controls, and the invitation draws its code', async ({ start }) => {
  const io = native({ convertLocalFileSystemURL: (path: string) => path, getImageInfo: ({ fail }: any) => fail({ code: 1, message: 'no picture' }) })
  const phone = await start({ loggedIn: true, plus: { io } })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/course/detail?id=2' })`)
  const course = await phone.screen('pages/course/detail')
  await course.locator('video').evaluate((video: HTMLVideoElement) => Object.assign(video, { loop: true, muted: true }).play())
  await course.locator('[data-test=paused]').waitFor({ state: 'hidden' })
  await course.click('video')
  await course.locator('[data-test=paused]').waitFor()

  phone.run(`uni.navigateTo({ url: '/pages/invite/index' })`)
  const invitation = await phone.screen('pages/invite/index')
  const code = (await invitation.textContent('[data-test=invite-code]'))!.trim()
  await expect.poll(async () => {
    const pixels = await invitation.evaluate(() => [...document.querySelector('canvas')!.getContext('2d')!.getImageData(216, 628, 300, 300).data])
    return jsQR(new Uint8ClampedArray(pixels), 300, 300)?.data ?? ''
  }, { timeout: 20_000 }).toContain(`salt%3D${code}`)
})
