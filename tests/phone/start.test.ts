import { expect } from 'vitest'
import { test } from './phone'

test('opens with the home tab, and switches tabs by the native bar', async ({ start }) => {
  const phone = await start()
  const home = await phone.screen('pages/tabbar/index')
  await home.click('text=购物车')
  const cart = await phone.screen('pages/tabbar/shoppingCart')
  await cart.click('text=首页')
  expect(await phone.screen('pages/tabbar/index')).toBe(home)
})

test('waits on the splash page for a shop that does not answer, and opens on a second try', async ({ start }) => {
  const phone = await start({ faults: [{ path: 'config/init', drop: true, times: 1 }] })
  const splash = await phone.screen('pages/splash')
  await splash.click('text=再试一次')
  await phone.screen('pages/tabbar/index')
})

test('keeps the login when the app is started again', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await expect.poll(() => phone.storage.get('userInfo')).toContain('13800138000')
  phone.storage.delete('userInfo')
  await phone.restart()
  await expect.poll(() => phone.storage.get('userInfo')).toContain('13800138000')
})
