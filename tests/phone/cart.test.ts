/*
 * Walks the way to an order in two legs: from a category through its menu to the goods, then
 * through the cart, where one line gets another specification and another is ticked, raised and
 * taken to checkout. Each step waits for the page or text that the one before it brings.
 */
import { expect } from 'vitest'
import { test } from './phone'

test('leads from a category to its goods, and from the cart to the order', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  const home = await phone.screen('pages/tabbar/index')
  await home.click('text=分类')
  const classify = await phone.screen('pages/tabbar/classify')
  await classify.waitForSelector('[data-test=goods]')
  expect(await classify.locator('text=下滑查看上一分类').count()).toBe(0) // there is none
  await classify.click('[data-test=category] >> text=酒水茶饮')
  await classify.click('[data-test=menu] >> text=咖啡')
  await classify.waitForSelector('text=挂耳咖啡')
  await classify.click('[data-test=cart]')

  const cart = await phone.screen('pages/tabbar/shoppingCart')
  const oranges = cart.locator('[data-test=line]', { hasText: '宫川蜜橘' })
  await oranges.locator('[data-test=respecify]').click()
  await cart.click('.spec-value:has-text("4.5kg")')
  await cart.click('.sar-popup [data-test=confirm]') // the tab bar lies over the page, but not over this
  await oranges.getByText('4.5kg').waitFor()

  const candle = cart.locator('[data-test=line]', { hasText: '香薰蜡烛' })
  await candle.locator('[data-test=tick]').click()
  await candle.locator('[data-test=more]').click()
  await candle.locator('[data-test=more]').click()
  await cart.waitForSelector('text=207')
  // The button counts ticked lines, not pieces: the candle was raised twice and still counts as 1.
  await cart.click('text=结算(1)')
  await phone.screen('pages/systemPay/goods/previewOrder')
  // The last entry of getCurrentPages is the page on top, and its full path includes the query
  // that names the chosen cart line.
  expect(phone.run('getCurrentPages().slice(-1)[0].$page.fullPath')).toContain('basketIds=3')
})
