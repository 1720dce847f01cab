import type { Page } from 'playwright-core'
import type { MoneyFault } from '../money-faults'
import { describe, expect } from 'vitest'
import { faultOn, moneyFaults, readBooks } from '../money-faults'
import { arm, logIn, openApp, test } from './app'
import { persevere } from './click-through-payment'
import { confirmDialog, part } from './steps'

const details = '/pages/systemPay/order/details/index'

/** An order in the list, by the name of one of its goods. */
const entry = (page: Page, goods: string) => part(page, 'order').filter({ hasText: goods })
const headline = (page: Page, text: string) => part(page, 'headline').getByText(text).waitFor()
const goBack = (page: Page) => page.locator('uni-page-head .uni-page-head-btn:visible').first().click()

async function openList(page: Page, query = '') {
  await logIn(page)
  await openApp(page, `/pages/order/index${query}`)
  await part(page, 'order').first().waitFor()
}

async function giveReason(page: Page) {
  await part(page, 'reason').getByText('不想要了').click()
  await part(page, 'confirm-reason').click()
}

async function openTab(page: Page, name: string) {
  await page.locator('.sar-tabs').getByText(name, { exact: true }).click()
}

/** What the app has asked of the list. */
function watchLists(page: Page) {
  const asked: string[] = []
  page.on('request', request => request.url().includes('order/api/main/list') && asked.push(new URL(request.url()).search))
  return asked
}

describe('the order list', () => {
  test('reads a tab when it is first chosen, and page by page', async ({ page }) => {
    const asked = watchLists(page)
    await openList(page, '?type=3')
    expect(await part(page, 'order').count()).toBe(2)
    expect(asked).toEqual(['?pageNum=1&pageSize=10&receivingType=0&receivingStatus=2'])

    await openTab(page, '待发货')
    await entry(page, '鲜鸡蛋').waitFor()
    await openTab(page, '待付款')
    await openTab(page, '全部')
    const all = part(page, 'list').first()
    for (let screen = 0; screen < 20 && !await all.getByText('都被你看光啦').isVisible(); screen++) {
      await all.locator('[data-test="order"]').last().scrollIntoViewIfNeeded()
      await page.waitForTimeout(100)
    }
    expect(await all.locator('[data-test="order"]').count()).toBe(25)
    expect(asked.filter(query => !query.includes('receivingStatus'))).toHaveLength(3)
  })

  test('asks a slow server for no page that nobody has scrolled to', async ({ page }) => {
    const asked = watchLists(page)
    await logIn(page)
    await arm(page, [{ path: 'order/api/main/list', delay: 400 }])
    await openApp(page, '/pages/order/index')
    await part(page, 'order').first().waitFor()
    await openTab(page, '待发货')
    await page.locator('[data-test="list"]').nth(1).locator('[data-test="order"]').first().waitFor()
    expect(asked.filter(query => query.includes('pageNum=2'))).toEqual([])
  })

  test('keeps its place, and shows what has become of an order meanwhile', async ({ page }) => {
    await openList(page)
    const egg = entry(page, '鲜鸡蛋')
    await egg.scrollIntoViewIfNeeded()
    const before = (await egg.boundingBox())!.y
    await egg.locator('[data-test="refund"]').click()
    await giveReason(page)
    await page.getByText('订单已申请退款').waitFor()
    await goBack(page)
    await egg.getByText('退款中').waitFor()
    expect(Math.abs((await egg.boundingBox())!.y - before)).toBeLessThan(2)

    await egg.locator('[data-test="cancelRefund"]').click()
    await confirmDialog(page)
    await egg.getByText('待发货').waitFor()
  })

  test('offers another try when it could not be read', async ({ page }) => {
    await logIn(page)
    await arm(page, [{ path: 'order/api/main/list', drop: true }])
    await openApp(page, '/pages/order/index?type=6')
    await page.getByText('再试一次').waitFor()
    await arm(page, [])
    await page.getByText('再试一次').click()
    await part(page, 'order').first().waitFor()
  })
})

const endsOfRepay: { [Fault in MoneyFault]?: RegExp } = {
  'a lost answer': /index|success/,
  'a broken server': /index/,
  'a refusal of what was carried out': /index/,
  'broken JSON': /index/,
}

describe('an unpaid order', () => {
  test('is paid from the list, once, with the amount that it shows', async ({ page }) => {
    await openList(page, '?type=1')
    const before = await readBooks(page)
    await entry(page, '虎皮兰').getByText('立即付款').click()
    await page.getByText('余额支付').click()
    for (const digit of '123456')
      await page.locator('.sar-keyboard').getByText(digit, { exact: true }).click()
    await page.getByText('恭喜您支付成功').waitFor()
    const after = await readBooks(page)
    expect(after.paid).toEqual([35.8])
    expect(after.balance).toBeCloseTo(before.balance - 35.8, 9)
    await goBack(page)
    await entry(page, '修护面霜').waitFor()
    await entry(page, '虎皮兰').waitFor({ state: 'detached' })
  })

  test.for(Object.keys(moneyFaults) as MoneyFault[])('is paid once, though the payment meets %s', async (fault, { page }) => {
    await logIn(page)
    const before = await readBooks(page)
    await arm(page, [faultOn('repayments', fault)])
    await openApp(page, `${details}?id=${before.orders[0].id}&pay=1`)
    // Without a response the list of orders tells. A browser repeats a dropped request by itself, and hears that the order is paid.
    expect(await persevere(page, /pages\/order\/(?:success|index)/)).toMatch(endsOfRepay[fault] ?? 'success')
    const after = await readBooks(page)
    expect(after.paid).toEqual([35.8])
    expect(after.balance).toBeCloseTo(before.balance - 35.8, 9)
  })

  test('is not cancelled while its payment may be on its way, unless its buyer insists', async ({ page }) => {
    await logIn(page)
    const { orders: [{ id }] } = await readBooks(page)
    await openApp(page, `${details}?id=${id}&pay=1`)
    await part(page, 'pay-WX').click()
    await page.frameLocator('iframe').getByText('确认付款').waitFor()
    await page.reload() // the phone closes the app while its user pays in another
    await page.click('.uni-modal__btn_default') // "later", says the user to what the app remembers

    await part(page, 'close').click()
    await part(page, 'cancel').click()
    await giveReason(page)
    const warning = page.locator('.uni-modal', { hasText: '付款还在确认中' })
    await warning.locator('.uni-modal__btn_default').click()
    await headline(page, '等待买家付款')
    await part(page, 'cancel').click()
    await part(page, 'confirm-reason').click()
    await warning.locator('.uni-modal__btn_primary').click()
    await page.getByText('订单取消成功').last().waitFor()
  })

  test('is cancelled for a reason; a lost response is looked up', async ({ page }) => {
    await openList(page, '?type=1')
    await arm(page, [{ path: 'h_order_cancel', drop: true }])
    await entry(page, '虎皮兰').getByText('取消订单').click()
    const retry = page.locator('.sar-popup').getByText('再试一次')
    await retry.waitFor()
    await arm(page, [])
    await retry.click()
    await part(page, 'reason').first().waitFor()
    await part(page, 'confirm-reason').click()
    await page.getByText('请选择退款原因').waitFor()
    await arm(page, [{ path: 'main/cancel', drop: true }])
    await giveReason(page)
    await page.getByText('操作没有成功').waitFor()
    await headline(page, '等待买家付款')
    await arm(page, [{ path: 'main/cancel', drop: true, after: true }])
    await part(page, 'cancel').click()
    await part(page, 'confirm-reason').click()
    await page.getByText('订单取消成功').last().waitFor()
    await page.getByText('查看订单').click()
    await headline(page, '交易关闭')
  })
})

describe('a paid order', () => {
  test('is sent to another address, once', async ({ page }) => {
    await openList(page, '?type=2')
    await entry(page, '鲜鸡蛋').click()
    await part(page, 'change-address').click()
    await page.getByText('文三路 88 号').click()
    await confirmDialog(page)
    await part(page, 'delivery').getByText('文三路 88 号').waitFor()
    expect(await part(page, 'change-address').count()).toBe(0)
  })

  test('is received, and shows the way that it took', async ({ page }) => {
    await openList(page, '?type=3')
    await entry(page, '短袖T恤').click()
    await part(page, 'logistics').getByText('详细信息').click()
    await part(page, 'trace').getByText('已揽收').waitFor()
    await part(page, 'close').click()
    await part(page, 'receiving').click()
    await confirmDialog(page)
    await page.getByText('收货成功').last().waitFor()
  })

  test('is collected with its code', async ({ page }) => {
    await openList(page)
    await entry(page, '可颂').getByText('去使用').click()
    await headline(page, '买家待自提')
    await part(page, 'code').getByText(/^\d{10}$/).waitFor()
    await part(page, 'pickup').getByText(/^明日 \(周.\) 10:00$/).waitFor()
  })
})

test('a popup that a link asks for opens only where it fits', async ({ page }) => {
  await logIn(page)
  const { orders } = await readBooks(page)
  const idOf = (status: number) => orders.find(order => order.status === status)!.id
  await openApp(page, `${details}?id=${idOf(5)}&cancel=1`)
  await headline(page, '交易关闭')
  expect(await part(page, 'reason').count()).toBe(0)
  await openApp(page, `${details}?id=${idOf(0)}&cancel=1`)
  await page.reload()
  await part(page, 'reason').first().waitFor()
})
