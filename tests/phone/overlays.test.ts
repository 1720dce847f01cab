/*
 * Checks what the phone's Back does when something lies over a page. The first test goes through
 * several pages: one Back must close the overlay and stay, the next must leave. The second lets an
 * overlay open while its page is covered by another, and expects each Back to act on the page then
 * in front.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { test } from './phone'

const chat = 'pages/public/msg/detail'

test('the phone\'s Back closes what lies over a page before it leaves the page', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')

  // Each case has the page's address, the steps that open its overlay, and an element that is
  // visible only while it is open.
  const cases: [url: string, open: (page: Page) => Promise<void>, overlay: string][] = [
    ['pages/teamOrder/index', page => page.click('[data-test=calendar]'), '[data-test=next-month]'],
    ['pages/user/discuss/info?id=1', page => page.click('[data-test=write]'), '[data-test=draft]'],
    ['pages/nearby/searchResult', page => page.click('[data-test=filter-sort]'), '[data-test=filter-panel]'],
    [`${chat}?user=500002&bId=800002&sId=800002`, async (page) => {
      await page.locator('img[src$="msg/chat_add.png"]').click()
      await page.getByText('商品', { exact: true }).locator('visible=true').click()
    }, 'img[src$="msg/close.png"]'],
  ]
  for (const [url, open, overlay] of cases) {
    const route = url.split('?')[0]
    // The promise resolves when the navigation is complete, so the next steps do not meet a page
    // still on its way.
    await phone.run(`new Promise(complete => uni.navigateTo({ url: '/${url}', complete }))`)
    const page = await phone.screen(route)
    await open(page)
    await page.locator(overlay).waitFor()
    phone.back()
    await page.locator(overlay).waitFor({ state: 'hidden' })
    // The overlay is gone, yet the page is still on top of the stack: Back was used up by closing.
    expect(phone.run('getCurrentPages().slice(-1)[0].route')).toBe(route)
    phone.back()
    await phone.screen('pages/tabbar/index')
  }
})

test('what opens late, beneath another page, keeps the phone\'s Back from neither page', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/checkIn/index' })`)
  const checkIn = await phone.screen('pages/checkIn/index')
  await checkIn.locator('[data-test=check-in]').waitFor()
  // The delay of 1.5 seconds gives the text page time to open first, so the reward appears beneath
  // it.
  await phone.arm([{ path: 'check', delay: 1500 }])
  await checkIn.click('[data-test=check-in]')
  phone.run(`uni.navigateTo({ url: '/pages/public/txt?id=13' })`)
  await phone.screen('pages/public/txt')
  const reward = checkIn.getByText('签到成功')
  await reward.waitFor()
  // This one must leave the text page although the reward is already open below; the next one
  // closes the reward and stays.
  phone.back()
  await phone.screen('pages/checkIn/index')
  phone.back()
  await reward.waitFor({ state: 'hidden' })
  expect(phone.run('getCurrentPages().slice(-1)[0].route')).toBe('pages/checkIn/index')
})
