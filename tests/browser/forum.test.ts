import type { Page } from 'playwright-core'
import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import { arm, hold, logIn, openApp, test } from './app'
import { button, part } from './steps'

async function choosePicture(page: Page, name: string) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), part(page, name).click()])
  await chooser.setFiles({ name: 'logo.png', mimeType: 'image/png', buffer: readFileSync('src/static/images/logo.png') })
}

test('writes a post with a picture, likes it and comments', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/user/discuss/add')
  await part(page, 'picker-field').click()
  await page.locator('.sar-picker').waitFor()
  await button(page, '确认').click()
  await part(page, 'title').locator('input').fill('周末在家做的三道快手菜分享')
  await button(page, '发布').click()
  await page.locator('uni-toast', { hasText: '说点什么吧' }).waitFor()

  await page.locator('.ql-editor').click()
  await part(page, 'bold').click()
  await page.keyboard.type('tasty')
  await choosePicture(page, 'insertImage')
  await page.locator('.ql-editor img[src*=uploads]').waitFor()
  await choosePicture(page, 'add-picture')
  await part(page, 'picture').waitFor()
  await button(page, '发布').click()
  await page.getByText('发布成功').waitFor()
  await page.waitForURL('**/tabbar/index') // no page lies beneath the form

  await openApp(page, '/pages/user/discuss/info?id=latest')
  expect(await part(page, 'text').locator('strong').first().textContent()).toBe('tasty')
  expect(await part(page, 'text').locator('img').count()).toBe(1)
  await expect.poll(() => page.locator('.uni-page-head__title').textContent()).toBe('周末在家做的三道快手')
  await part(page, 'like').click()
  await expect.poll(() => part(page, 'like').textContent()).toContain('1')

  await part(page, 'write').click()
  await part(page, 'draft').locator('input').fill('<b>好吃</b>')
  await part(page, 'shade').click() // the draft stays
  await part(page, 'write').getByText('好吃').click()
  const respond = await hold(page, /comments\/add/)
  await page.keyboard.press('Enter')
  await page.keyboard.press('Enter')
  await respond()
  await part(page, 'like-comment').click()
  await expect.poll(() => part(page, 'comment').allTextContents()).toEqual([expect.stringMatching(/<b>好吃<\/b>\s*刚刚\s*1/)])
})

test('a guest reads a hostile post unharmed, and logs in to like it', async ({ page }) => {
  const content = `<img src="/none" onerror="window.ran=1"><script>window.ran=1</script>
    <img src="https://elsewhere.example/a.png"><p style="background:url(https://elsewhere.example/b.png)">图</p>
    <div style="position:fixed;inset:0;margin:-900px;height:4000px;box-shadow:0 0 0 9999px red">盖住</div>`
  await arm(page, [{ path: 'forum/info', answer: { code: 200, data: { title: '标题', content } } }])
  await openApp(page, '/pages/user/discuss/info?id=1')
  await part(page, 'text').getByText('标题').click()
  await part(page, 'comment').nth(9).scrollIntoViewIfNeeded()
  await part(page, 'comment').nth(11).waitFor()
  expect(await page.evaluate(() => 'ran' in window)).toBe(false)
  await part(page, 'like').click()
  await page.waitForURL('**/appLogin')
})

test('a guest finds articles by category and by search', async ({ page }) => {
  await openApp(page, '/pages/information/index')
  await part(page, 'chip').getByText('吃点好的').click()
  await expect.poll(() => part(page, 'article').count()).toBe(2)
  await part(page, 'search').click()
  await part(page, 'keyword').locator('input').fill('苹果')
  await page.keyboard.press('Enter')
  await part(page, 'article').click()
  await page.getByText('一看果柄').waitFor()
})

test('a course plays and pauses by a tap, and its like shows in the list; a live room says where it opens', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/course/index')
  await part(page, 'course').first().click()
  await expect.poll(() => part(page, 'progress').evaluate(bar => bar.clientWidth)).toBeGreaterThan(0)
  const isPaused = () => page.locator('video').evaluate((video: HTMLVideoElement) => video.paused)
  await page.locator('video').evaluate((video: HTMLVideoElement) => Object.assign(video, { loop: true }).play())
  await page.locator('video').click()
  await part(page, 'paused').waitFor()
  expect(await isPaused()).toBe(true)
  await page.locator('video').click()
  await expect.poll(isPaused).toBe(false)
  await part(page, 'like').click()
  await part(page, 'like').getByText('105').waitFor()
  await part(page, 'back').click()
  await part(page, 'course').first().getByText('105').waitFor()

  await openApp(page, '/pages/liveBroadcast/index')
  await part(page, 'room').first().click()
  await page.getByText('请在微信小程序中观看直播').waitFor()
})
