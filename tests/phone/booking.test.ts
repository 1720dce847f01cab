import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { chooseTomorrow } from '../choose-booking-time'
import { untilStill } from '../screen'
import { test } from './phone'

const part = (page: Page, name: string) => page.locator(`[data-test="${name}"]:visible`).first()

/** Taps something on a sheet, once that has risen. */
async function tap(page: Page, name: string) {
  await part(page, name).waitFor()
  await untilStill(page)
  await part(page, name).click()
}

async function typePassword(page: Page) {
  await page.locator('.sar-keyboard').waitFor()
  await untilStill(page)
  for (const digit of '123456')
    await page.locator('.sar-keyboard').getByText(digit, { exact: true }).click()
}

test('goes from the nearby tab to a booking that a new time card and the balance pay', async ({ start }) => {
  const phone = await start({ loggedIn: true })

  async function arrive(route: string) {
    const page = await phone.screen(route)
    await page.bringToFront()
    return page
  }

  await (await arrive('pages/tabbar/index')).click('text="附近"')
  await phone.answer('取消') // the stores are listed without the phone's position, too
  const tab = await arrive('pages/tabbar/nearby')
  await tab.locator('[data-test=category]', { hasText: '生活服务' }).click()
  await (await arrive('pages/nearby/searchResult')).getByText('青屿洗护生活馆').click()
  await (await arrive('pages/nearby/store/info')).getByText('羽绒服精洗').click()

  const goods = await arrive('pages/systemPay/nearby/goods/index')
  await part(goods, 'time-cards').click()
  await tap(goods, 'offer')
  await tap(goods, 'buy-card')
  await tap(goods, 'pay-SYS')
  await typePassword(goods)
  await expect.poll(() => phone.toasts).toContain('购买成功')
  await tap(goods, 'buy')
  await tap(goods, 'confirm')

  const form = await arrive('pages/classify/reservation/index')
  await part(form, 'card').getByText('剩余 5 次').waitFor()
  await chooseTomorrow(form)
  await tap(form, 'book')

  const preview = await arrive('pages/systemPay/nearby/reservation/previewOrder')
  await part(preview, 'pay-SYS').waitFor()
  expect(await part(preview, 'to-pay').textContent()).toBe('￥8.00') // the fee for the visit
  await tap(preview, 'submit')
  await typePassword(preview)

  await (await arrive('pages/order/success')).getByText('订单列表').click()
  const first = part(await arrive('pages/order/reservation/index'), 'reservation')
  await first.locator('[data-test=show-code]').click()
  const details = await arrive('pages/order/reservation/details')
  await part(details, 'service').getByText('周师傅').waitFor()
  await tap(details, 'qr')
  await part(details, 'large-code').getByText(/\d{10}/).waitFor()
})
