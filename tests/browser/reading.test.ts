import { logIn, openApp, test } from './app'

test('an article opens from its list', async ({ page }) => {
  await openApp(page, '/pages/tabbar/layout?index=2')
  await page.getByText('四十八小时冷链').click()
  await page.getByText('凌晨四点，采摘工戴着头灯进棚').waitFor()
})

test('a notice opens from the home page', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/index')
  await page.locator('[data-test=notice]').click()
  await page.waitForURL('**/sys-msg-detail**')
  await page.locator('[data-test=text] uni-rich-text').waitFor()
})
