import type { Page } from 'playwright-core'
import type { startPhone } from './phone'
import { expect } from 'vitest'
import { untilStill } from '../screen'
import { album, pickFirst } from './album'
import { test } from './phone'

type Phone = Awaited<ReturnType<typeof startPhone>>

const part = (page: Page, name: string) => page.locator(`[data-test="${name}"]:visible`)
const plus = () => album({ 'proof.svg': '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"/>' })

async function attachPicture(phone: Phone, page: Page) {
  await part(page, 'add-picture').click()
  await pickFirst(phone)
  await part(page, 'picture').waitFor()
}

/** What an iPhone's swipe back does on the page on screen. */
const swipeOn = (phone: Phone) => phone.run('getCurrentPages().slice(-1)[0].$getAppWebview().getStyle().popGesture')

test('asks the money for a shipped line back, with a picture', { timeout: 60_000 }, async ({ start }) => {
  const phone = await start({ loggedIn: true, plus: plus() })
  await phone.screen('pages/tabbar/index')
  phone.run('uni.navigateTo({ url: "/pages/order/index?type=3" })')
  const list = await phone.screen('pages/order/index')
  await part(list, 'order').filter({ hasText: '余额支付' }).locator('[data-test=amount]').click()
  await part(await phone.screen('pages/systemPay/order/details/index'), 'refund-line').click()

  const application = await phone.screen('pages/order/refund/apply')
  await part(application, 'choose-reason').click()
  await untilStill(application)
  await part(application, 'reason').getByText('不想要了').click()
  await part(application, 'confirm-reason').click()
  await untilStill(application)
  expect(swipeOn(phone)).not.toBe('none')
  await attachPicture(phone, application)
  await expect.poll(() => swipeOn(phone)).toBe('none')
  phone.back()
  expect(await phone.answer('取消')).toContain('还没有提交')
  await part(application, 'submit').click()

  await (await phone.screen('pages/order/success')).getByText('查看订单').click()
  const order = await phone.screen('pages/systemPay/order/details/index')
  await part(order, 'line').getByText('退款处理中').waitFor()
})

test('orders by bank transfer, and hands in the proof', { timeout: 60_000 }, async ({ start }) => {
  const phone = await start({ loggedIn: true, plus: plus() })
  await phone.screen('pages/tabbar/index')
  phone.run('uni.navigateTo({ url: "/pages/order/index?type=1" })')
  const list = await phone.screen('pages/order/index')
  await part(list, 'pay').first().click()
  const order = await phone.screen('pages/systemPay/order/details/index')
  await part(order, 'pay-OFFLINE').waitFor()
  await untilStill(order)
  await part(order, 'pay-OFFLINE').click()

  const transfer = await phone.screen('pages/offlinePay')
  await attachPicture(phone, transfer)
  await transfer.getByText('提交', { exact: true }).click()
  await part(await phone.screen('pages/order/index'), 'order').getByText('审核中').nth(1).waitFor() // beside one from before
})

test('asks before Back leads home from a form that stands alone', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run('uni.reLaunch({ url: "/pages/user/feedback" })')
  const form = await phone.screen('pages/user/feedback')
  await form.locator('textarea').fill('写了很久的话')
  await expect.poll(() => swipeOn(phone)).toBe('none')
  phone.back()
  await phone.answer('取消')
  expect(await phone.screen()).toBe(form)
  phone.back()
  await phone.answer('离开')
  await phone.screen('pages/tabbar/index')
})
