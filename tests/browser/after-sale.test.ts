import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { faultOn, readBooks } from '../money-faults'
import { untilStill } from '../screen'
import { routeUrls } from '../walk/routes'
import { arm, openApp, test } from './app'
import { confirmDialog, goBack, openLoggedIn, part, text } from './steps'

const sent = async (page: Page, path: RegExp) => Object.fromEntries(new URLSearchParams((await page.waitForRequest(path)).postData()!))

/** Reads the refund anew until the merchant has decided. */
function untilHeadline(page: Page, text: string) {
  return expect.poll(async () => {
    await page.reload()
    return part(page, 'headline').textContent()
  }, { timeout: 30_000, interval: 2000 }).toContain(text)
}

test('a shipped line goes back, and its money comes into the wallet', { timeout: 90_000 }, async ({ page }) => {
  await openLoggedIn(page, '/pages/order/index?type=3')
  const { balance } = await readBooks(page)
  await part(page, 'order').filter({ hasText: '余额支付' }).locator('[data-test=amount]').click()
  await part(page, 'refund-line').click()
  await page.waitForURL(/refund\/apply/)
  await part(page, 'submit').click()
  await page.locator('uni-toast', { hasText: '请选择退款原因' }).waitFor()
  await expect.poll(() => part(page, 'amount').textContent()).toContain('97.00')

  await part(page, 'type-2').click()
  await part(page, 'choose-reason').click()
  await untilStill(page)
  await part(page, 'reason').getByText('不想要了').click()
  await part(page, 'confirm-reason').click()
  await arm(page, [faultOn('applyForRefund', 'broken JSON')])
  const [application] = await Promise.all([sent(page, /applyForRefund/), part(page, 'submit').click()])
  expect(application).toEqual({ deputyId: expect.any(String), applyType: '2', buyerMsg: '不想要了' })
  await page.waitForURL(/order\/success\?type=2/)

  await openApp(page, '/pages/order/index?type=3')
  await part(page, 'line-refund').getByText('退款处理中').click()
  await page.waitForURL(/refund\/details/)
  await arm(page, [{ path: 'system/api/basics/list', drop: true }])
  await untilHeadline(page, '商家已同意退款退货')
  await part(page, 'enter-number').click()
  await untilStill(page)
  await arm(page, [])
  await text(page, '再试一次').click() // the carriers
  await part(page, 'express-number').locator('input').fill('XD12345')
  await part(page, 'submit-express').click()
  await page.locator('uni-toast', { hasText: '请选择物流公司' }).waitFor()
  await part(page, 'picker-field').click()
  await untilStill(page)
  await page.locator('.sar-popup:visible').getByText('确认').click()
  await part(page, 'picker-field').getByText('迅达速运').waitFor()
  const [parcel] = await Promise.all([sent(page, /submitExpress/), part(page, 'submit-express').click()])
  expect(parcel).toMatchObject({ expressNumber: 'XD12345', expressId: '1' })
  await text(page, 'XD12345').waitFor()

  await untilHeadline(page, '退款退货成功')
  expect(await part(page, 'cancelRefund').count()).toBe(0)
  expect((await readBooks(page)).balance).toBe(balance + 97)
})

test('a request is withdrawn from the list', async ({ page }) => {
  await openLoggedIn(page, '/pages/tabbar/user')
  await text(page, '退款/售后').click()
  const waiting = part(page, 'refund').first()
  await waiting.getByText('未退款').waitFor()
  await waiting.getByText('取消退款').click()
  await Promise.all([page.waitForResponse(/refund\/list/), page.locator('.uni-modal__btn_primary').click()])
  expect(page.url()).toContain('refund/index')
  await waiting.locator('[data-test=line]').click()
  await part(page, 'headline').getByText('退款关闭').waitFor()
})

test('a review with a picture shows on the goods page', async ({ page }) => {
  await openLoggedIn(page, '/pages/order/index?type=4')
  await part(page, 'review').first().click()
  await part(page, 'content').locator('textarea').fill('茶汤清亮，回甘很足')
  await part(page, 'score').filter({ hasText: '物流服务' }).locator('[data-test=star]').first().click()
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), part(page, 'add-picture').click()])
  await chooser.setFiles('src/static/images/logo.png')
  await part(page, 'picture').waitFor()
  await page.clock.pauseAt(Date.now() + 3_600_000) // or the form leaves by itself
  const [review] = await Promise.all([sent(page, /orderEvaluate/), part(page, 'submit').click()])
  expect(review).toMatchObject({ descScore: '5', deliveryScore: '1', serviceScore: '5', hasAnonym: '0', photos: expect.stringContaining('/uploads/') })
  await page.locator('uni-toast', { hasText: '评价成功' }).waitFor({ state: 'attached' })
  await page.click('.uni-page-head-btn') // whoever does not wait is asked nothing
  await page.waitForURL(/order\/index/)
  await page.clock.resume()
  await openApp(page, '/pages/classify/goods/info/index?id=3001')
  await text(page, '茶汤清亮，回甘很足').waitFor()
})

test('a parcel is traced from the order list', async ({ page }) => {
  await openLoggedIn(page, '/pages/order/index?type=3')
  await part(page, 'track').first().click()
  await text(page, '官网地址').waitFor()
  expect(await part(page, 'trace').last().textContent()).toContain('商家已发货')
})

test.for([
  ['pages/order/comment', 'textarea'],
  ['pages/order/reservation/comment', 'textarea'],
  ['pages/order/refund/apply', 'textarea'],
  ['pages/nearby/order/success', 'textarea'],
  ['pages/user/feedback', 'textarea'],
  ['pages/user/discuss/add', '.ql-editor'],
  ['pages/systemPay/layoutForm/index', 'input'],
])('asks before what was written at %s is thrown away', async ([route, field], { page }) => {
  await openLoggedIn(page, '/pages/tabbar/user')
  const [{ url }] = await routeUrls(await readBooks(page), new URL(page.url()).origin, route)
  const open = () => page.evaluate(url => (window as any).demoApp.navigateTo({ url }), url)
  const question = page.getByText('已填写的内容还没有提交')
  const written = page.locator(`uni-page-body ${field}:visible`).first()

  await open()
  await written.waitFor()
  await page.click('.uni-page-head-btn') // nothing to ask about
  await page.waitForURL('**/tabbar/user')

  await open()
  await written.fill('写了很久的话')
  await goBack(page)
  await question.waitFor()
  await page.click('.uni-modal__btn_default')
  expect(await written.evaluate((element: HTMLInputElement) => element.value ?? element.textContent)).toBe('写了很久的话')
  await page.click('.uni-page-head-btn')
  await question.waitFor()
  await confirmDialog(page)
  await page.waitForURL('**/tabbar/user')
})
