/*
 * Opens the list of orders, scrolls until more of them load, and opens one that can be collected
 * to find its code of ten digits.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { test } from './phone'

/**
 * Only what is visible, since hidden copies of the same element would be counted or tapped too.
 */
const part = (page: Page, name: string) => page.locator(`[data-test="${name}"]:visible`)

test('reads orders page by page, and opens one to collect it', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run('uni.navigateTo({ url: "/pages/order/index" })')
  const list = await phone.screen('pages/order/index')
  await list.bringToFront()
  await part(list, 'order').first().waitFor()
  await part(list, 'order').last().scrollIntoViewIfNeeded()
  // More than ten orders means that scrolling to the last one has fetched a further page.
  await expect.poll(() => part(list, 'order').count()).toBeGreaterThan(10)

  await part(list, 'order').filter({ hasText: '可颂' }).first().locator('[data-test="use"]').click()
  const details = await phone.screen('pages/systemPay/order/details/index')
  await details.bringToFront()
  await part(details, 'code').getByText(/^\d{10}$/).waitFor()
})
