import type { Page } from 'playwright-core'
import { describe, expect } from 'vitest'
import { readBooks } from '../money-faults'
import { arm, logIn, openApp, test } from './app'
import { confirmDialog, goBack } from './steps'

const express = 'type=1&skuId=100101&qty=2&receivingType=2'

const part = (page: Page, name: string) => page.locator(`[data-test="${name}"]`)
const toPay = (page: Page) => part(page, 'to-pay').textContent()
const priced = (page: Page) => part(page, 'submit').getByText('去支付').waitFor()

async function openCheckout(page: Page, query: string) {
  await openApp(page, `/pages/systemPay/goods/previewOrder?${query}`)
  await priced(page)
}

/** Asks the demo tenant as this visitor's shopper. */
async function ask(page: Page, path: string, method = 'GET') {
  const { token } = await (await page.request.post('/demo/login')).json()
  return (await page.request.fetch(`/${path}`, { method, headers: { authorization: token } })).json()
}

const balance = async (page: Page) => (await ask(page, 'customer/api/account')).data.find((account: { strategy: string }) => account.strategy === 'yue').money

async function chooseBalance(page: Page) {
  if (await part(page, 'pay-SYS').getAttribute('aria-checked') !== 'true')
    await part(page, 'pay-SYS').click()
}

/** The fields of the requests to a path, as they are sent. */
function watchFields(page: Page, path: string) {
  const sent: Record<string, string>[] = []
  page.on('request', request => request.url().endsWith(path) && sent.push(request.postDataJSON()))
  return sent
}

/** Pays with the balance, and sees that exactly the price on the button has left it. */
async function pay(page: Page) {
  const price = Number((await toPay(page))!.slice(1))
  const before = await balance(page)
  await chooseBalance(page)
  await part(page, 'submit').click()
  await page.locator('.sar-keyboard').waitFor()
  await page.keyboard.type('123456')
  await page.getByText('恭喜您支付成功').waitFor()
  expect(await balance(page)).toBeCloseTo(before - price, 9)
}

describe('checkout', () => {
  test('orders one goods, at the price of the way that it goes', async ({ page }) => {
    await logIn(page)
    await openCheckout(page, 'type=1&skuId=100101&qty=2&receivingType=3')
    expect(await toPay(page)).toBe('￥62.82')
    await part(page, 'delivery-tabs').getByText('快递').click()
    await priced(page)
    expect(await toPay(page)).toBe('￥56.82')
    await pay(page)
  })

  test('chooses no pay mode by itself, and names no coupon where there is none', async ({ page }) => {
    const created = watchFields(page, 'create/one')
    await logIn(page)
    await openCheckout(page, express)
    await part(page, 'pay-SYS').waitFor()
    await part(page, 'submit').click()
    await page.getByText('请选择支付方式').waitFor()
    await pay(page)
    expect(created).toHaveLength(1)
    expect(created[0]).not.toHaveProperty('couponId')
  })

  test('takes an order without a price for a failure, not for a free one', async ({ page }) => {
    await logIn(page)
    await arm(page, [{ path: 'query/activity', answer: { code: 200, data: { order: { orderVos: [], payMoney: null } } } }])
    await openApp(page, `/pages/systemPay/goods/previewOrder?${express}`)
    await page.getByText('再试一次').waitFor()
    expect(await part(page, 'submit').count()).toBe(0)
  })

  for (const [way, query] of [['pickup', 'skuId=300601&qty=1&receivingType=5'], ['delivery', 'skuId=100101&qty=2&receivingType=3']]) {
    test(`keeps the day of a ${way} that was tapped before the sheet was closed`, async ({ page }) => {
      await logIn(page)
      await page.clock.setFixedTime(new Date().setHours(10, 0))
      await openCheckout(page, `type=1&${query}`)
      await part(page, `${way}-time`).getByText('今天').click()
      await part(page, 'day').getByText(/^\s*明/).click()
      await part(page, 'close').locator('visible=true').click()
      await part(page, `${way}-time`).getByText(/明[天日].*\d:\d/).waitFor()
    })
  }

  test('sends nothing to an address that was deleted meanwhile', async ({ page }) => {
    await logIn(page)
    const { data: addresses } = await ask(page, 'customer/api/addr')
    const chosen = addresses.find(({ isDefaul }: { isDefaul: number }) => Number(isDefaul) === 1)
    await openCheckout(page, express)
    const shown = page.locator('uni-page:visible').getByText(chosen.address)
    await shown.click()
    await page.waitForURL('**/receivingAddress/**')
    await ask(page, `customer/api/addr/delete/${chosen.id}`, 'DELETE')
    await goBack(page)
    await shown.waitFor({ state: 'detached' })
  })

  test('asks a new shopper for their first address', async ({ page }) => {
    await logIn(page)
    await arm(page, [{ path: 'customer/api/addr', answer: { code: 200, data: null } }])
    await openApp(page, `/pages/systemPay/goods/previewOrder?${express}`)
    await confirmDialog(page)
    await page.waitForURL('**/receivingAddress/**')
  })

  test('orders lines of the cart from several stores', async ({ page }) => {
    await logIn(page)
    await openCheckout(page, 'type=2&basketIds=5,3&receivingType=2')
    expect(await part(page, 'store').count()).toBe(2)
    await part(page, 'remark').first().locator('input').fill('放门口 A&B=50%')
    await pay(page)
    const { orders: [latest] } = await readBooks(page)
    expect((await ask(page, `order/api/main/${latest.id}`)).data.orderRemarks).toBe('放门口 A&B=50%')
    const { data } = await ask(page, 'customer/api/basket/list')
    expect(data.flatMap(({ baskets }: { baskets: { id: number }[] }) => baskets.map(({ id }) => id)).sort()).toEqual([2, 4])
  })

  test('orders several specifications at their tier price', async ({ page }) => {
    await logIn(page)
    const buys = JSON.stringify({ buys: [{ qty: 6, sku: '200501' }, { qty: 4, sku: '200502' }] })
    await openCheckout(page, `type=3&buys=${encodeURIComponent(buys)}&receivingType=2`)
    expect(await toPay(page)).toBe('￥509.00') // 6 × 36.9 + 4 × 71.9
    await pay(page)
  })

  test('has an order collected where and when the shopper likes', async ({ page }) => {
    await logIn(page)
    await openCheckout(page, 'type=1&skuId=300601&qty=1&receivingType=5')
    await part(page, 'pickup').getByText('小满便利店').click()
    await part(page, 'point').filter({ hasText: '望溪生活广场' }).click()
    await part(page, 'pickup').getByText('望溪生活广场').waitFor()
    await part(page, 'pickup-time').click()
    await page.getByText(/^明日/).last().click()
    await part(page, 'hour').getByText('15:00').click()
    expect(await part(page, 'pickup-time').textContent()).toMatch(/明日.* 15:00/)
    await pay(page)
  })

  test('saves with coupons, points and the code of a friend; only what is confirmed counts', async ({ page }) => {
    await logIn(page)
    await ask(page, 'customer/api/activity/coupon/receive/ALL10', 'POST')
    await openCheckout(page, 'type=1&skuId=100102&qty=3&receivingType=2') // 155.70 − 15 − 10
    expect(await toPay(page)).toBe('￥130.70')

    await part(page, 'platform-coupon').click()
    await part(page, 'no-coupon').click()
    await part(page, 'close').locator('visible=true').click()
    expect(await toPay(page)).toBe('￥130.70')
    const decline = async () => {
      await part(page, 'platform-coupon').click()
      await part(page, 'no-coupon').click()
      await part(page, 'confirm-coupon').click()
      await priced(page)
    }
    await decline() // the only one: told nothing, the shop chooses it again
    await page.getByText('商城已自动为您选用优惠券').waitFor()
    expect(await toPay(page)).toBe('￥130.70')

    await part(page, 'share-code').locator('input').fill('XIAOMAN2026SHARE')
    await priced(page)
    expect(await toPay(page)).toBe('￥125.70')
    await decline()
    expect(await toPay(page)).toBe('￥135.70')

    await part(page, 'deduction').click()
    await part(page, 'use-deduction').click()
    await part(page, 'confirm-deduction').click()
    await priced(page)
    expect(await toPay(page)).toBe('￥122.13') // the points pay a tenth
    await pay(page)
  })

  test('sends an order elsewhere, and not by couriers who do not go there', async ({ page }) => {
    await logIn(page)
    await openCheckout(page, 'type=1&skuId=100101&qty=2&receivingType=3')
    await part(page, 'address').click()
    await page.getByText('陈阿姨').click()
    await part(page, 'address').getByText('杭州市').waitFor()
    await priced(page)
    await part(page, 'submit').click()
    await page.getByText('当前位置不支持闪送').waitFor()
    await part(page, 'delivery-tabs').getByText('快递').click()
    await priced(page)
    await pay(page)
  })

  test('takes a friend\'s code with blanks around it, though its coupon was received before', async ({ page }) => {
    await logIn(page)
    await arm(page, [{ path: 'share/receive', answer: { code: 500, msg: '您已领取过该优惠券' } }])
    await openCheckout(page, express)
    expect(await toPay(page)).toBe('￥56.82')
    await part(page, 'share-code').locator('input').fill(' XIAOMAN2026SHARE ')
    await expect.poll(() => toPay(page)).toBe('￥51.82')
  })

  test('asks nothing for what costs nothing', async ({ page }) => {
    await logIn(page)
    const pricings = watchFields(page, 'query/activity')
    await openCheckout(page, express)
    await part(page, 'share-code').locator('input').fill('FREEOFCHARGE2026')
    await part(page, 'to-pay').getByText('0.00').waitFor()
    expect(pricings.map(({ couponId }) => couponId)).toEqual([undefined, '5921'])
    const before = await balance(page)
    await chooseBalance(page)
    await part(page, 'submit').click()
    await page.getByText('恭喜您支付成功').waitFor()
    expect(await balance(page)).toBe(before)
  })

  test('lets the buyer of a referrer\'s goods choose who hands them out', async ({ page }) => {
    await logIn(page)
    await page.route('**/order/query/activity', async (route) => {
      const answer = await (await route.fetch()).json()
      answer.data.order.orderVos[0].deputys[0].productType = 4
      await route.fulfill({ json: answer })
    })
    await openCheckout(page, express)
    await page.getByText('绑定店铺').click()
    await page.getByText('请先输入店铺名称搜索店铺').waitFor()
    await part(page, 'keyword').locator('input').fill('梧桐里')
    await part(page, 'search').click()
    await page.getByText('梧桐里精酿小馆').click()
    await page.waitForURL('**/previewOrder**')
    await page.getByText('梧桐里精酿小馆').waitFor()
  })

  test('ignores a price that comes late', async ({ page }) => {
    await logIn(page)
    await openCheckout(page, 'type=1&skuId=100101&qty=2&receivingType=3')
    await arm(page, [{ path: 'create/one/pre', delay: 1500, times: 1 }])
    await part(page, 'delivery-tabs').getByText('快递').click()
    await part(page, 'submit').getByText('计算中').waitFor()
    await part(page, 'delivery-tabs').getByText('配送').click()
    await priced(page)
    expect(await toPay(page)).toBe('￥62.82')
    await page.waitForTimeout(1800)
    expect(await toPay(page)).toBe('￥62.82')
  })

  test('prices a refused order anew before it is tried again', async ({ page }) => {
    await logIn(page)
    await openCheckout(page, express)
    await arm(page, [{ path: 'create/one$', answer: { code: 500, msg: '账户余额不足' }, times: 1 }])
    await chooseBalance(page)
    await part(page, 'submit').click()
    await page.locator('.sar-keyboard').waitFor()
    await page.keyboard.type('123456')
    await page.getByText('账户余额不足').first().waitFor()
    await page.getByText('重新支付').click()
    await priced(page)
    await pay(page)
  })
})
