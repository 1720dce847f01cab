import { expect } from 'vitest'
import { arm, logIn, openApp, test } from './app'

test('opens with the home tab and asks nobody else for anything', async ({ page }) => {
  await openApp(page)
  await page.waitForURL('**/pages/tabbar/index')
  await page.click('text=购物车')
  await page.waitForURL('**/pages/tabbar/shoppingCart')
  await page.waitForTimeout(3500) // what the runtime puts off until after the start
})

test('waits on the splash page for a shop that does not answer, and opens on a second try', async ({ page }) => {
  await arm(page, [{ path: 'config/init', drop: true }])
  await openApp(page)
  await page.waitForSelector('text=再试一次')
  await arm(page, [])
  await page.click('text=再试一次')
  await page.waitForURL('**/pages/tabbar/index')
})

test('keeps the login when the app is opened again', async ({ page }) => {
  await logIn(page)
  await openApp(page)
  const shopper = () => page.evaluate(() => localStorage.getItem('userInfo'))
  await expect.poll(shopper).toContain('13800138000')
  await page.evaluate(() => localStorage.removeItem('userInfo'))
  await page.reload()
  await expect.poll(shopper).toContain('13800138000')
})
