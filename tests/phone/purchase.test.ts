/*
 * Follows a logged-in shopper through a whole purchase, and through the choice of a collection
 * time at checkout. The price read at checkout is carried along and looked for in the order list,
 * which ties the listed order to the purchase.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { test } from './phone'

/**
 * Takes the first match that can be seen: Playwright refuses to click a locator that fits several
 * elements.
 */
const part = (page: Page, name: string) => page.locator(`[data-test="${name}"]:visible`).first()

test('buys something, from the home page to the list of orders', async ({ start }) => {
  const phone = await start({ loggedIn: true })

  /** The page on top. The runtime opens views in advance, and a browser draws only the newest at full speed. */
  async function arrive(route: string) {
    const page = await phone.screen(route)
    await page.bringToFront()
    return page
  }

  const home = await arrive('pages/tabbar/index')
  await home.getByText('红烧牛肉拌面').first().click()

  const goods = await arrive('pages/classify/goods/info/index')
  await part(goods, 'buy').click()
  await part(goods, 'confirm').click()

  const checkout = await arrive('pages/systemPay/goods/previewOrder')
  await checkout.getByText('去支付').waitFor()
  // Read before payment, because the test moves on to other pages afterwards.
  const price = await part(checkout, 'to-pay').textContent()
  await part(checkout, 'pay-SYS').click()
  await part(checkout, 'submit').click()
  await checkout.bringToFront()
  // The keypad is tapped digit by digit; `exact` makes a key match by its whole text, not by a
  // part of it.
  for (const digit of '123456')
    await checkout.locator('.sar-keyboard').getByText(digit, { exact: true }).click()

  const success = await arrive('pages/order/success')
  await success.getByText('恭喜您支付成功').waitFor()
  await success.getByText('订单列表').click()
  const orders = await arrive('pages/order/index')
  // Only the first visible order is compared, so the new one has to stand at the top.
  expect(await part(orders, 'order').textContent()).toContain(price)
})

test('chooses when to collect an order', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run('uni.navigateTo({ url: "/pages/systemPay/goods/previewOrder?type=1&skuId=300601&qty=1&receivingType=5" })')
  await phone.answer('取消') // the nearest place is found without the phone's position, too
  const checkout = await phone.screen('pages/systemPay/goods/previewOrder')
  await part(checkout, 'pickup-time').click()
  await checkout.getByText(/^明日/).last().click()
  await checkout.locator('[data-test=hour]', { hasText: '15:00' }).click()
  await part(checkout, 'pickup-time').getByText(/明日.* 15:00/).waitFor()
})
