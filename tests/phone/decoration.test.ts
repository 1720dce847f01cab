/*
 * Checks pages and tabs that are laid out by data rather than by the app: the walk through the
 * shop's tabs, a video that must yield to an advertisement, and an outside site embedded behind a
 * tab.
 */
import { expect } from 'vitest'
import { appConfig } from '../../demo/decoration/app-config'
import { test } from './phone'

test('draws the pages that the shop\'s owner arranged, behind tabs of the app and of the shop\'s own', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  const home = await phone.screen('pages/tabbar/index')
  await home.waitForSelector('text=限时秒杀')
  await home.waitForSelector('.goods-item')
  await home.click('text="发现"')
  const discover = await phone.screen('pages/tabbar/layout')
  await discover.waitForSelector('text=平台动态')
  await discover.click('text=个人中心')
  const user = await phone.screen('pages/tabbar/user')
  await user.waitForSelector('text=商家Lumo积分')
})

test('a video, which phones draw above the page, makes way for what opens over it', async ({ start }) => {
  const phone = await start()
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/pages/preview/index?id=11' })`)
  const preview = await phone.screen('pages/preview/index')
  const video = preview.locator('uni-video')
  // Waits for attached rather than visible, because the advertisement may already have hidden the
  // video.
  await video.waitFor({ state: 'attached' })
  await preview.locator('[data-test=advertisement]').waitFor()
  await video.waitFor({ state: 'hidden' })

  phone.run(`uni.navigateTo({ url: '/pages/preview/index?id=11' })`)
  let above = preview
  // Both pages have the same path, so a wait by path could give back the lower one. Asking for
  // whatever is on top until it is another object finds the new page, and the poll leaves it in
  // above.
  await expect.poll(async () => above = await phone.screen()).not.toBe(preview)
  await above.locator('uni-video').waitFor() // its own advertisement was seen, and the one beneath is not in its way
  phone.back()
  await preview.locator('[data-test=advertisement] [data-test=close]').click()
  // Hiding is not final: closing the advertisement has to bring the video back.
  await video.waitFor()
})

test('a site behind a tab leaves the tab bar free', async ({ start }) => {
  const tabs = [{ text: '首页', icon: 'icon-shouye', link: { type: 2, pageUrl: 'home' } }, { text: '官网', icon: 'icon-wode', link: { isOther: true, linkUrl: 'https://site.example/' } }]
  // The tabs are given at the start because the home page is already drawn with them. The spread
  // keeps the rest of the configuration and replaces only the bottom menu, whose layout is a JSON
  // text inside the answer.
  const phone = await start({ faults: [{ path: 'config/init', answer: { code: 200, ...appConfig, bottomMenus: { layout: JSON.stringify(tabs) } } }] })
  await (await phone.screen('pages/tabbar/index')).click('text=官网')
  const tab = await phone.screen('pages/tabbar/layout')
  // The site ends 50 pixels above the lower edge, which leaves that strip to the tab bar.
  await expect.poll(() => tab.evaluate('window.embeddedSite')).toMatchObject({ url: 'https://site.example/', style: { bottom: '50px' } })
})
