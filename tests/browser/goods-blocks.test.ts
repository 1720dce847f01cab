import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { arm, openApp, test } from './app'
import { goBack } from './steps'

const look = { layoutType: 4, titleShow: true, priceShow: true, goodsMargin: 8 }

/** Opens a page that the shop's owner made of these blocks. */
async function openPage(page: Page, blocks: object[], faults: Parameters<typeof arm>[1] = []) {
  await arm(page, [{ path: 'page/detail', answer: { code: 200, data: { pageId: 5, pageName: '', text: { pageLayout: JSON.stringify(blocks) } } } }, ...faults])
  await openApp(page, '/pages/preview/index?id=5')
}

const cards = (page: Page) => page.locator('.goods-item')
const scroll = (page: Page, y: number) => page.evaluate(y => scrollTo(0, y), y)
const height = (page: Page) => page.evaluate(() => document.documentElement.scrollHeight)

test('a list without end keeps only the cards around the screen, and each in its place', async ({ page }) => {
  const { rows } = await (await page.request.get('/customer/api/product/list?pageSize=20')).json()
  await openPage(page, [{ componentsName: 'wholeGoods', goodsType: 1, reachBottom: true, ...look }], [{ path: 'product/list', answer: { code: 200, rows, total: 1000 } }])
  await cards(page).first().waitFor()
  const place = () => page.locator('.goods-item', { hasText: rows[4].name }).first().evaluate(card => card.getBoundingClientRect().top + scrollY)
  const before = await place()
  await expect.poll(async () => {
    await scroll(page, 1e6)
    return height(page)
  }, { timeout: 20_000 }).toBeGreaterThan(30_000) // some two hundred goods
  expect(await cards(page).count()).toBeLessThan(80)

  await scroll(page, 0)
  await expect.poll(place).toBe(before)
  expect(await cards(page).count()).toBeLessThan(80)
})

test('a tab shows its own goods, from their beginning, whichever response is late', async ({ page }) => {
  const tab = (title: string, id: string) => ({ title, goodsType: 2, goodsCategory: { id }, categoryGoodsNumber: 6 })
  await openPage(page, [
    { componentsName: 'richText', text: '<p style="height:900px">above</p>' },
    { componentsName: 'goodsTab', reachBottom: true, tabList: [tab('水果', '10'), tab('零食', '20'), tab('茶', '30')], ...look },
  ])
  await cards(page).first().waitFor()
  await expect.poll(async () => {
    await scroll(page, 1e6) // a page that has just opened may go back to its top once
    return cards(page).count()
  }).toBeGreaterThan(6)
  await scroll(page, 1e6)

  await arm(page, [{ path: 'product/list', delay: 1000, times: 1 }])
  await page.click('[data-test=goods-tab] >> text=零食')
  await page.click('[data-test=goods-tab] >> text=茶')
  await page.waitForSelector('text=明前龙井')
  await page.waitForTimeout(1200)
  expect((await cards(page).allInnerTexts()).join()).not.toContain('每日坚果')
  expect((await cards(page).first().boundingBox())!.y).toBeLessThan(200)
})

test('what is sold out says so and stays shut; the rest opens with what is on sale', async ({ page }) => {
  const goods = (productName: string, buyStock: number) => ({ productId: '1001', skuId: '7', productName, price: 9, stock: 10, buyStock })
  await openPage(page, [{ componentsName: 'seckill', goodsType: 2, layoutType: 2, goodsList: [goods('oversold', 11), goods('on sale', 6)] }])
  const line = (name: string) => page.locator('[data-test=sale]', { hasText: name })
  expect(await line('oversold').textContent()).toContain('补货中')
  expect(await line('on sale').textContent()).toMatch(/仅剩\s*40%/)
  await line('oversold').locator('text=购买').click()
  await line('on sale').locator('text=购买').click()
  await page.waitForURL('**/goods/info/index?id=1001&skuId=7')
  await goBack(page)
  await page.waitForURL('**/preview/index**')
})

test('goods that did not come can be asked for again, and after that they are there', async ({ page }) => {
  const blocks = [{ componentsName: 'goodsGroup', goodsType: 2, goodsCategory: { id: '30' }, categoryGoodsNumber: 2, ...look }]
  await openPage(page, blocks, [{ path: 'product/list', drop: true }])
  await page.waitForSelector('text=再试一次')
  await arm(page, [])
  await page.click('text=再试一次')
  await cards(page).nth(1).click()
  await page.waitForURL('**/goods/info/**')
  await goBack(page)
  await page.waitForURL('**/preview/index**')
  await page.waitForTimeout(500)
  expect(await cards(page).count()).toBe(2)
})

test('what a block asks by itself is refused without a toast', async ({ page }) => {
  const blocks = [{ componentsName: 'goodsGroup', goodsType: 1, goodsList: [{ id: '1001', name: 'as picked', price: 1 }], ...look }]
  const answer = { code: 500, msg: 'refused' }
  await openPage(page, blocks, [{ path: 'product/list', answer }, { path: 'product/title', answer, status: 500 }])
  await cards(page).filter({ hasText: 'as picked' }).waitFor()
  await page.waitForTimeout(1500) // a message waits for a second
  expect(await page.locator('uni-toast').count()).toBe(0)
})

test('the home page holds the room of what comes last, and heals after a tunnel', async ({ page }) => {
  await arm(page, ['flashSale', 'group/list', 'product/list'].map(path => ({ path, drop: true })))
  await openApp(page, '/pages/tabbar/index')
  const below = page.locator('text=店长推荐')
  await below.waitFor()
  await page.getByText('进店逛逛').first().waitFor() // the script of the stores' block comes on its own
  const place = () => below.evaluate(heading => heading.getBoundingClientRect().top + scrollY)
  const before = await place()
  await page.getByText('再试一次').nth(3).waitFor()
  await arm(page, [])
  await page.context().setOffline(true)
  await page.context().setOffline(false)
  for (const goods of ['奶香草莓', '高原红富士', '云南蓝莓', '主动降噪头戴耳机'])
    await page.locator('.layout-blocks').getByText(goods).first().waitFor()
  expect(Math.abs(await place() - before)).toBeLessThan(2)
})

test('tabs stay below a search bar that stays, too', async ({ page }) => {
  const tab = (title: string, id: string) => ({ title, goodsType: 2, goodsCategory: { id }, categoryGoodsNumber: 20 })
  await openPage(page, [
    { componentsName: 'search', backgroundColor: 'rgba(255, 255, 255, 1)', paddingTop: 12, paddingBottom: 12 },
    { componentsName: 'richText', text: '<p style="height:300px">above</p>' },
    { componentsName: 'goodsTab', reachBottom: true, tabList: [tab('水果', '10'), tab('零食', '20')], ...look },
  ])
  await cards(page).nth(5).waitFor()
  await scroll(page, 900)
  const box = (name: string) => page.locator(`[data-test=${name}]`).first().boundingBox()
  await expect.poll(async () => (await box('goods-tab'))!.y).toBeLessThan(150)
  const search = (await box('search'))!
  expect((await box('goods-tab'))!.y).toBeGreaterThanOrEqual(search.y + search.height)
})

test('tabs on the page of a goods leave its way back free', async ({ page }) => {
  const tabs = { componentsName: 'goodsTab', tabList: [{ title: '水果', goodsType: 2, goodsCategory: { id: '10' }, categoryGoodsNumber: 20 }], ...look }
  await arm(page, [{ path: 'config/init', answer: { code: 200, pages: [{ pageId: 3, pageType: 3, text: { pageLayout: JSON.stringify([tabs]) } }] } }])
  await openApp(page, '/pages/classify/goods/info/index?id=1001')
  await cards(page).nth(5).waitFor()
  await scroll(page, 900)
  const tab = (await page.locator('[data-test=goods-tab]').boundingBox())!
  const back = (await page.locator('[data-test=back]').boundingBox())!
  expect(tab.y).toBeGreaterThanOrEqual(back.y + back.height)
})

test('a page with nothing but news, too short to be scrolled, goes on by itself', async ({ page }) => {
  await openPage(page, [{ componentsName: 'information', classifyType: 3, dateType: 3, layoutType: 2, itemTitleShow: true, reachBottom: true }])
  await page.locator('[data-test=article]').nth(4).waitFor()
})
