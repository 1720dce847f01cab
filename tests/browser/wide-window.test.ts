import { expect } from 'vitest'
import { logIn, test } from './app'

test('a wide window shows the app as a phone-wide column, and follows it in its URL and history', async ({ page }) => {
  await page.setViewportSize({ width: 1440, height: 900 })
  await logIn(page)
  await page.goto('/#/pages/tabbar/shoppingCart')
  const app = page.frameLocator('iframe')
  await app.getByText('宫川蜜橘').first().click()
  await page.waitForURL(/goods\/info/)
  expect(await page.locator('uni-app').count(), 'apps outside the column').toBe(0)

  await app.getByText('加入购物车').first().click()
  await expect.poll(() => app.locator('.sar-popup:visible').boundingBox()).toMatchObject({ x: 525, width: 390 })

  const back = () => page.evaluate(() => history.back())
  await back()
  await page.waitForURL(/shoppingCart/)
  await app.getByText('全选').waitFor()

  await app.getByText('宫川蜜橘').first().click()
  await app.getByText('加入购物车').first().waitFor()
  await page.reload()
  await app.getByText('加入购物车').first().waitFor()
  await back()
  await app.getByText('全选').waitFor()

  await page.evaluate(() => location.hash = '/pages/order/index')
  await app.getByText('待付款').first().waitFor()
  await page.reload()
  await app.getByText('待付款').first().waitFor()
  await expect.poll(() => page.title()).toBe('我的订单')
})
