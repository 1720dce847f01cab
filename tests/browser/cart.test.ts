import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { arm, hold, logIn, openApp, test } from './app'
import { goBack } from './steps'

const cartPage = '/pages/tabbar/shoppingCart'

async function openCart(page: Page) {
  await logIn(page)
  await openApp(page, cartPage)
  await page.waitForSelector('[data-test=line]')
}

const lineOf = (page: Page, goods: string) => page.locator('[data-test=line]', { hasText: goods })
const countOf = (page: Page, goods: string) => lineOf(page, goods).locator('[data-test=quantity]').textContent()
const tick = (page: Page, goods: string) => lineOf(page, goods).locator('[data-test=tick]').click()
const addOne = (page: Page, goods: string) => lineOf(page, goods).locator('[data-test=more]').click()

/** What the server holds of each line. */
async function countsOnServer(page: Page) {
  const authorization = await page.evaluate(() => localStorage.getItem('token')!)
  const { data } = await (await page.request.get('/customer/api/basket/list', { headers: { authorization } })).json()
  return data.flatMap((group: any) => group.baskets).map((line: any) => line.basketCount)
}

test('invites a guest', async ({ page }) => {
  await openApp(page, cartPage)
  await page.click('text=去登录')
  await page.waitForURL('**/account/appLogin**')
  await goBack(page)
  await page.click('text=去逛逛')
  await page.waitForSelector('[data-test=goods]')
  expect(page.url()).toContain('/pages/tabbar/classify')
})

test('settles the count of the last tap, however slow the server', async ({ page }) => {
  await openCart(page)
  await tick(page, '宫川蜜橘')
  await tick(page, '散养鲜鸡蛋')
  await arm(page, [{ path: 'basket/5', delay: 700 }])
  const first = page.waitForRequest(/basket\/5/)
  for (let taps = 0; taps < 3; taps++)
    await addOne(page, '宫川蜜橘')
  await first
  await addOne(page, '宫川蜜橘')
  expect(await page.locator('[data-test=total]').textContent()).toBe('￥152.30')
  await page.click('text=结算(2)')
  await page.waitForURL('**/previewOrder**')
  expect(page.url()).toMatch(/type=2&receivingType=2&basketIds=5\D.*4$/)
  expect(await countsOnServer(page)).toEqual([6, 1, 1, 1])
})

test('goes back to the count that the server accepts', async ({ page }) => {
  await openCart(page)
  const answer = await hold(page, /basket\/4$/)
  for (let taps = 0; taps < 4; taps++)
    await addOne(page, '散养鲜鸡蛋')
  expect(await countOf(page, '散养鲜鸡蛋')).toBe('5')
  await answer()
  await page.waitForSelector('text=限购4件')
  const [, accepted] = await countsOnServer(page) // of slow taps the first may have travelled alone
  expect(accepted).toBeLessThan(5)
  expect(await countOf(page, '散养鲜鸡蛋')).toBe(String(accepted))
})

test('keeps its counts over a new start', async ({ page }) => {
  await openCart(page)
  await tick(page, '香薰蜡烛')
  await addOne(page, '香薰蜡烛')
  await expect.poll(() => countsOnServer(page)).toEqual([2, 1, 2, 1])
  await page.reload()
  await tick(page, '香薰蜡烛')
  await page.waitForSelector('text=结算(1)')
  expect(await page.locator('[data-test=total]').textContent()).toBe('￥138.00')
})

test('keeps what is shown while the network is down, and tells that a count was not saved', async ({ page }) => {
  await openCart(page)
  await tick(page, '香薰蜡烛')
  await arm(page, [{ path: 'basket', drop: true }])
  await addOne(page, '香薰蜡烛')
  await page.waitForSelector('text=再试一次')
  await expect.poll(() => countOf(page, '香薰蜡烛')).toBe('1')
  await arm(page, [])
  await page.click('text=再试一次')
  await page.waitForSelector('text=再试一次', { state: 'detached' })
})

test('gives a line another specification, and only the line that was tapped last', async ({ page }) => {
  await openCart(page)
  const answer = await hold(page, /product\/skus\?productId=1004/)
  await lineOf(page, '宫川蜜橘').locator('[data-test=respecify]').click()
  await page.click('[data-test=close]') // its specifications are still on their way
  await lineOf(page, '短袖T恤').locator('[data-test=respecify]').click()
  await page.waitForSelector('[data-test=spec]')
  await answer()
  await page.locator('[data-test=spec]', { hasText: 'XL' }).first().click()
  await page.click('text=确定')
  await lineOf(page, '短袖T恤').locator('text=，XL').waitFor()
  expect(await lineOf(page, '宫川蜜橘').textContent()).toContain('2.5kg')
})

test('asks for another specification where one is sold out, and leaves it out of the order', async ({ page }) => {
  const store = { id: '1', name: '小店', type: 1, logo: '' }
  const line = (id: number, stock: number) => ({ id, basketCount: 1, prodId: '7003', productSku: { id: `70030${id}`, price: 10, stock, skuCoverImg: '', productName: `卫衣${id}`, skuSpec: '' } })
  await arm(page, [{ path: 'basket/list', answer: { code: 200, data: [{ store, baskets: [line(1, 0), line(2, 5)] }], productAll: 2 } }])
  await openCart(page)
  await lineOf(page, '卫衣1').locator('text=重选').waitFor()
  await page.click('text=全选')
  await page.click('text=结算(1)')
  await page.waitForSelector('text=库存不足')
  expect(await page.locator('[data-test=total]').textContent()).toBe('￥10.00')
  await page.click('text=结算(1)')
  await page.waitForURL('**/previewOrder**')
  expect(page.url()).toMatch(/basketIds=2$/)
})

test('deletes what is ticked, and asks before it clears what is no longer for sale', async ({ page }) => {
  await openCart(page)
  await page.click('[data-test=edit]')
  await page.click('text=删除')
  await page.waitForSelector('text=暂未选择商品')
  await page.click('text=全选')
  await page.click('text=删除')
  await page.waitForSelector('[data-test=line]', { state: 'detached' })

  await page.click('[data-test=edit-invalid]')
  await page.click('text=全选')
  await page.waitForTimeout(1000) // taps of one second are one tap
  await page.click('text=删除')
  await page.click('uni-modal >> text=确认')
  await page.waitForSelector('text=暂无商品')
  await page.waitForSelector('text=去逛逛')
})
