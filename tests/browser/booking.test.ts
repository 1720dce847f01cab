import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { chooseTomorrow } from '../choose-booking-time'
import { faultOn, readBooks } from '../money-faults'
import routes from '../routes/booking'
import { arm, openApp, test } from './app'
import { goBack, openLoggedIn, part, typePassword } from './steps'
import { recordToasts } from './toasts'

const see = (page: Page, text: string | RegExp) => page.getByText(text).locator('visible=true').first()
const previewPage = 'pages/systemPay/nearby/reservation/previewOrder'

/** The fields of the next POST to a path. */
function nextPost(page: Page, path: string) {
  return page.waitForRequest(request => request.method() === 'POST' && request.url().endsWith(path))
    .then(request => Object.fromEntries(new URLSearchParams(request.postData()!)))
}

test('books a home service with money, and finds it with its code', async ({ page }) => {
  await openLoggedIn(page, '/pages/systemPay/nearby/goods/index?id=9006')
  await part(page, 'packages').getByText('整件水洗').waitFor()
  await part(page, 'collect').click()
  await page.locator('[data-test=collect][aria-checked=true]').waitFor()

  await part(page, 'buy').click()
  await part(page, 'more').click()
  await part(page, 'spec').getByText('长款').click()
  await part(page, 'quantity').getByText('1').waitFor() // every choice starts the count anew
  await part(page, 'more').click()
  await part(page, 'confirm').click()

  await part(page, 'fee').getByText('8').first().waitFor()
  await chooseTomorrow(page)
  await part(page, 'class').nth(1).click()
  const hours = (await part(page, 'class').nth(1).textContent())!.replace(/\s/g, '')
  const remarks = '门铃坏了 a&b=c?50%#'
  await part(page, 'remarks').locator('input').fill(remarks)
  await part(page, 'book').click()

  await part(page, 'booking').getByText(remarks).waitFor()
  expect(await part(page, 'to-pay').textContent()).toContain('117.80')
  const before = await readBooks(page)
  await part(page, 'submit').click()
  await typePassword(page, '000000')
  await see(page, '支付密码错误').waitFor()
  const sent = nextPost(page, 'appointment/order')
  await part(page, 'submit').click()
  await typePassword(page)
  expect(await sent).toMatchObject({ skuId: '900602', qty: '2', appointmentType: '2', remarks, payId: '1', receivedId: expect.any(String) })
  expect(await sent).not.toHaveProperty('cardId')

  await see(page, '订单列表').click()
  expect((await readBooks(page)).balance).toBeCloseTo(before.balance - 117.8)
  await part(page, 'reservation').first().locator('[data-test=show-code]').click()
  await part(page, 'headline').getByText('待使用').waitFor()
  expect(await part(page, 'code').textContent()).toMatch(/\d{10}/)
  expect(await part(page, 'service').textContent()).toMatch(new RegExp(`上门服务.*周师傅 / .* / ${hours}`))
  await see(page, '查看详情').click()
  await part(page, 'classify.备注').getByText(remarks).waitFor()
})

test('buys a time card, and uses up another', async ({ page }) => {
  await openLoggedIn(page, '/pages/systemPay/nearby/goods/index?id=9007')
  await part(page, 'time-cards').click()
  await part(page, 'offer').first().getByText('单次￥23.6，比原价立省￥1.4，累计省￥7').click()
  await part(page, 'buy-card').click()
  await part(page, 'pay-SYS').click()
  await typePassword(page)
  await see(page, '购买成功').waitFor()
  expect(page.url()).toContain('nearby/goods')

  await openApp(page, '/pages/user/timeCard/index')
  await part(page, 'time-card').first().getByText('剩余 5 次').click()
  await part(page, 'service').filter({ hasText: '球鞋' }).click()
  await part(page, 'next').click()
  await part(page, 'card').getByText('剩余 5 次').click()
  await part(page, 'usable-card').filter({ hasText: '开业体验' }).click()
  await part(page, 'card').getByText('剩余 1 次').waitFor()
  await chooseTomorrow(page)
  const { balance } = await readBooks(page)
  await part(page, 'book').click()
  await part(page, 'to-pay').getByText('.00').waitFor()
  expect(page.url()).not.toContain('receivedId')
  await part(page, 'submit').click()
  await typePassword(page)
  await see(page, '恭喜您支付成功').waitFor()
  expect((await readBooks(page)).balance).toBe(balance)

  await openApp(page, '/pages/user/timeCard/index')
  await see(page, '已使用').click()
  await part(page, 'list').nth(1).getByText('开业体验').waitFor()
})

test('a booking whose response is lost is not sent again, and a payment that was given up shows no success', async ({ page }) => {
  await openLoggedIn(page, `/${previewPage}?${routes[previewPage]}`)
  await part(page, 'submit').waitFor()
  await arm(page, [faultOn('appointment/order$', 'a broken server')])
  await part(page, 'submit').click()
  await typePassword(page)
  await page.click('.uni-modal__btn_primary')
  await part(page, 'reservation').first().getByText('待使用').waitFor()
  expect((await readBooks(page)).paid).toEqual([39.9])

  await openApp(page, '/pages/systemPay/nearby/goods/index?id=9007')
  await part(page, 'time-cards').click()
  await part(page, 'offer').first().click()
  await part(page, 'buy-card').click()
  const toasts = await recordToasts(page)
  await part(page, 'pay-WX').click()
  await page.frameLocator('iframe').getByText('放弃付款').click()
  await expect.poll(async () => (await toasts()).at(-1)).toBe('您已取消付款') // a toast of success would take its place at once
})

test('pays with a bank card after its password, and never without a mode', async ({ page }) => {
  await page.route(/pay\/modes/, async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: answer.data.map((mode: object) => ({ ...mode, isDefault: '' })) } })
  })
  await openLoggedIn(page, `/${previewPage}?${routes[previewPage]}`)
  await part(page, 'pay-SYS').getByText('可用').waitFor()
  await part(page, 'submit').click()
  await see(page, '请选择支付方式').waitFor()

  await part(page, 'pay-FAST').click()
  await part(page, 'submit').click()
  await part(page, 'card').first().click()
  const sent = nextPost(page, 'appointment/order')
  await typePassword(page)
  expect(await sent).toMatchObject({ payId: '4', payword: '123456', bindCardId: expect.any(String) })
})

test('searches, cancels and reviews reservations', async ({ page }) => {
  await openLoggedIn(page, '/pages/order/reservation/index')
  const all = part(page, 'list').first().locator('[data-test=reservation]')
  await all.nth(4).waitFor()
  await part(page, 'keyword').locator('input').fill('球鞋')
  await page.keyboard.press('Enter')
  await expect.poll(() => all.count()).toBe(2)
  await page.locator('.sar-tabs').getByText('待评价').click()
  await expect.poll(() => all.count()).toBe(5) // the search has gone, and its rows with it

  await part(page, 'list').nth(1).getByText('羽绒服').click()
  await part(page, 'review').click()
  await part(page, 'score').last().locator('[data-test=star]').nth(2).click()
  await part(page, 'anonymous').click()
  const sent = nextPost(page, 'orderEvaluate')
  await part(page, 'submit').click()
  expect(await sent).toEqual({ descScore: '5', serviceScore: '3', hasAnonym: '1', orderDeputyId: '8103' })
  await part(page, 'headline').getByText('已完成').waitFor()

  await openApp(page, '/pages/order/reservation/index') // the same page with another query would stay as it is
  await openApp(page, '/pages/order/reservation/details?id=8105&cancel=1')
  await part(page, 'reason').first().waitFor()
  await part(page, 'close').click()
  await see(page, '修改预约').click()
  await see(page, '请联系商家办理').waitFor()
  await page.click('.uni-modal__btn_default')
  await see(page, '取消预约').click()
  await part(page, 'reason').first().click()
  await part(page, 'confirm-reason').click()
  await see(page, '查看订单').click()
  await part(page, 'service').getByText('订单已关闭').waitFor()
})

test('the reservations of a state are there again after a look at one', async ({ page }) => {
  await openLoggedIn(page, '/pages/order/reservation/index')
  await page.locator('.sar-tabs').getByText('待评价').click()
  const rows = part(page, 'list').nth(1).locator('[data-test=reservation]')
  await rows.first().click()
  await part(page, 'headline').waitFor()
  const answer = page.waitForResponse(/appointment\/order\/list/)
  await goBack(page)
  await answer
  await rows.first().waitFor()
})

test('an unpaid reservation is paid from the list', async ({ page }) => {
  await openLoggedIn(page, '/pages/order/reservation/index')
  const { balance } = await readBooks(page)
  await part(page, 'pay').click()
  await part(page, 'pay-SYS').click()
  await typePassword(page)
  await see(page, '订单列表').click()
  await part(page, 'reservation').first().getByText('待使用').waitFor()
  const after = await readBooks(page)
  expect(after.paid).toEqual([47.9])
  expect(after.balance).toBeCloseTo(balance - 47.9)
})

test('a reservation is not cancelled while its payment may be on its way, unless the user insists', async ({ page }) => {
  await openLoggedIn(page, `/${previewPage}?${routes[previewPage]}`)
  await part(page, 'pay-WX').click()
  await part(page, 'submit').click()
  await typePassword(page)
  await page.frameLocator('iframe').getByText('确认付款').waitFor()
  await openApp(page, '/pages/order/reservation/index')
  await page.reload() // the phone closes the app while its user pays in another
  await page.click('.uni-modal__btn_default')
  await arm(page, [{ path: 'order/api/main/YY', delay: 3000, times: 1 }])
  await part(page, 'reservation').first().click()
  await see(page, '取消预约').click()
  await part(page, 'reason').first().click()
  await part(page, 'confirm-reason').click()
  await see(page, '付款还在确认中').waitFor()
  await page.click('.uni-modal__btn_default')
  await part(page, 'headline').getByText('待付款').waitFor()
})

test('a bank transfer for a reservation finds its way back to the account and the proof', async ({ page }) => {
  await openLoggedIn(page, '/pages/order/reservation/details?id=8105')
  await part(page, 'pay').click()
  await part(page, 'pay-OFFLINE').click()
  await page.waitForURL(/offlinePay\?code=/)
  const transfer = page.url()
  await openApp(page, '/pages/order/reservation/index')
  await part(page, 'pay').click()
  await page.waitForURL(transfer)
  await goBack(page)
  await part(page, 'voucher').waitFor()
  expect(await part(page, 'pay').count()).toBe(0)
})

test('other goods go to the checkout, and goods off sale say so', async ({ page }) => {
  await openLoggedIn(page, '/pages/systemPay/nearby/goods/index?id=9001')
  await part(page, 'store').waitFor()
  await part(page, 'buy').click()
  await part(page, 'confirm').click()
  await page.waitForURL(/goods\/previewOrder\?receivingType=3&type=1&skuId=900101&qty=1&storeType=2/)
  await arm(page, [{ path: 'product/customer/nearby/detail', answer: { code: 200, data: { id: '9001', state: 4 } } }])
  await goBack(page)
  await see(page, '该商品已下架~').waitFor()
  expect(await part(page, 'buy').count()).toBe(0)
})

test('the poster\'s link opens this goods page; a home service needs an address', async ({ page }) => {
  await openLoggedIn(page, '/pages/systemPay/nearby/goods/index?id=9006')
  const shared = page.waitForResponse(/share\/url/)
  await part(page, 'share').click()
  await see(page, '保存').waitFor()
  const { shareUrl } = await (await shared).json()
  await openApp(page, '/pages/user/timeCard/index')
  await page.goto(shareUrl)
  await part(page, 'name').getByText('羽绒服精洗').waitFor()
  expect(page.url()).toContain('nearby/goods/index')

  await part(page, 'buy').click()
  await part(page, 'confirm').click()
  await part(page, 'remarks').locator('input').fill('门铃坏了')
  await part(page, 'address').getByText('13800138000').click()
  await page.waitForURL(/receivingAddress/)
  await arm(page, [{ path: 'customer/api/addr', answer: { code: 200, data: [] } }]) // all are deleted
  await goBack(page)
  await part(page, 'address').getByText('添加上门地址').waitFor()
  expect(await part(page, 'remarks').locator('input').inputValue()).toBe('门铃坏了')
  await chooseTomorrow(page)
  await part(page, 'book').click()
  await see(page, '请选择上门地址').waitFor()
  await part(page, 'type').getByText('到店服务').click()
  await part(page, 'book').click()
  await part(page, 'booking').getByText('预约时间').waitFor()
})
