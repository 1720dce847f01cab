import { expect } from 'vitest'
import { untilStill } from '../screen'
import { arm, logIn, openApp, test } from './app'
import { scanPoster } from './poster'

test('enters a store from its goods, browses its shelves, collects it and shares it', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/classify/goods/info/index?id=2001')
  await page.click('text=进店逛逛')
  const menu = page.locator('[data-test=goods-menu]')
  const goods = menu.locator('[data-test=goods]')
  await goods.first().waitFor()
  const all = await goods.count()

  await menu.getByText('酒水茶饮').click()
  await expect.poll(async () => (await goods.count() || all) < all).toBe(true)
  await menu.getByText('全部').click()
  await menu.getByText('价格').click()
  await expect.poll(() => goods.count()).toBe(all)
  const prices = (await goods.allInnerTexts()).map(text => Number(/[¥￥]([\d.]+)/.exec(text)![1]))
  expect(prices).toEqual([...prices].sort((a, b) => a - b))

  await page.click('[data-test=follow]')
  await page.waitForSelector('[data-test=follow] >> text=已收藏')
  await page.click('[data-test=share]:visible')
  expect(await scanPoster(page)).toContain('url=/pages/store/index&scene=id=2')
})

test('a store\'s page survives a lost request, loads further goods at its end, and asks a guest to log in before sharing', async ({ page }) => {
  const rows = Array.from({ length: 20 }, (_, id) => ({ id: `9${id}`, name: `商品 ${id}`, price: 1 }))
  await arm(page, [{ path: 'page/home', answer: 'broken', times: 1 }, { path: 'product/list', answer: { code: 200, rows, total: 40 } }])
  await openApp(page, '/pages/store/index?id=1')
  await page.click('text=再试一次')
  const more = page.waitForRequest(/product\/list.*pageNum=2.*storeId=1/)
  await page.getByText('商品 19').nth(1).scrollIntoViewIfNeeded()
  await more
  await page.click('[data-test=share]')
  await page.waitForURL('**/account/appLogin')
})

test('the goods menu loads further goods at the end of its own grid', async ({ page }) => {
  const rows = Array.from({ length: 20 }, (_, id) => ({ id: `9${id}`, name: `商品 ${id}`, price: 1 }))
  await arm(page, [{ path: 'product/list', answer: { code: 200, rows, total: 40 }, times: 1 }])
  await openApp(page, '/pages/store/index?id=2')
  await page.waitForSelector('text=商品 19')
  await Promise.all([page.waitForRequest(/product\/list.*pageNum=2.*storeId=2/), page.getByText('商品 19').scrollIntoViewIfNeeded()])
})

test('a newcomer\'s coupon leads to goods where it can be taken', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/index')
  await page.locator('img[src*=newcomers]').first().locator('..').click()
  await page.waitForURL('**/newcomers/index?pageTitle=31')
  const asked = page.waitForResponse(/coupon\/product\/page\/NEW7\?pageNum=1/)
  await page.click('text=新人首单七折')
  await asked
  await page.locator('[data-test=goods]:visible').first().click()
  await page.click('[data-test=coupons]')
  await untilStill(page)
  const button = page.locator('[data-test=coupon]', { hasText: '新人首单七折' }).locator('[data-test=receive]')
  await button.getByText('立即领取').click()
  await button.getByText('已领').waitFor()
})

test('the flash sale counts down, tells its rules, and offers only what is left', async ({ page }) => {
  const offer = { productId: '1001', skuId: '100101', price: 1, stock: 200 }
  const rows = [{ ...offer, productName: '超卖了', buyStock: 201, skuId: 'gone' }, { ...offer, productName: '还有货', buyStock: 50 }]
  await openApp(page, '/pages/tabbar/index')
  await page.waitForSelector('text=距离结束')
  await arm(page, [{ path: 'flashSale/list', answer: { code: 200, data: { rows, total: 2 } } }])
  await page.click('text=距离结束')
  await page.click('[data-test=rules]')
  await page.waitForSelector('text=售完即止')
  await untilStill(page)
  await page.click('text=知道了')

  const countDown = page.locator('[data-test=count-down]')
  const first = await countDown.textContent()
  expect(first).toMatch(/00天\d\d时\d\d分\d\d秒/)
  await expect.poll(() => countDown.textContent()).not.toBe(first)

  const [gone, left] = ['超卖了', '还有货'].map(hasText => page.locator('[data-test=sale]', { hasText }))
  expect(await gone.textContent()).toContain('补货中')
  expect(await left.textContent()).toContain('仅剩75%')
  await gone.getByText('立即抢购').click()
  await left.getByText('立即抢购').click()
  await page.waitForURL('**/goods/info/index?id=1001&skuId=100101')
})
