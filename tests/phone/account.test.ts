import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { test } from './phone'

async function logIn(login: Page) {
  await login.locator('input').first().fill('13800138000')
  await login.locator('input').last().fill('demo123')
  await login.locator('text=我已阅读并同意').click({ position: { x: 4, y: 4 } })
  await login.locator('uni-button').click()
}

test('logs in, stays so after a restart, and forgets everything at a logout', async ({ start }) => {
  const phone = await start({ storage: { cookies: 'session=of an earlier run;path=/' } })
  await (await phone.screen('pages/tabbar/index')).click('text=购物车')
  await (await phone.screen('pages/tabbar/shoppingCart')).click('text=去登录')
  await logIn(await phone.screen('pages/public/account/appLogin'))
  await phone.screen('pages/tabbar/shoppingCart')
  await expect.poll(() => phone.storage.get('userInfo')).toContain('13800138000')

  await phone.restart()
  await (await phone.screen('pages/tabbar/index')).click('text=个人中心')
  await (await phone.screen('pages/tabbar/user')).click('text=小满')
  const settings = await phone.screen('pages/public/setting/index')
  await settings.click('text=退出登录')
  await phone.answer('确定')
  await phone.screen('pages/tabbar/index')
  for (const trace of ['token', 'session=', 'IMUserInfo', '13800138000'])
    expect(JSON.stringify([...phone.storage])).not.toContain(trace)
})

test('an application around the app may start it on a page that needs a login', async ({ start }) => {
  const phone = await start({ launch: { path: 'pages/order/index' } })
  const orders = await phone.screen('pages/order/index')
  await orders.click('text=去登录')
  await logIn(await phone.screen('pages/public/account/appLogin'))
  await phone.screen('pages/order/index')
  await orders.locator('[data-test=order]').first().waitFor()
})

test('offers a newer version at the start', async ({ start }) => {
  const store = 'market://details?id=shop'
  const news = { appVersion: '1.1.0', appVersionMsg: '更快了', appAndroidUrl: store, appIosUrl: store }
  const phone = await start({ faults: [{ path: 'app/version/info', answer: { code: 200, data: news } }] })
  const home = await phone.screen('pages/tabbar/index')
  await home.waitForSelector('text=更快了')
  await home.click('text=立即升级')
  await expect.poll(() => phone.openedAddresses).toEqual([store])
})
