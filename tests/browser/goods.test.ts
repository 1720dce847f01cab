import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { arm, hold, logIn, openApp, test } from './app'
import { scanPoster } from './poster'
import { goBack, typePassword } from './steps'

const goodsPage = (id: string) => `/pages/classify/goods/info/index?id=${id}`

async function openGoods(page: Page, id: string) {
  await openApp(page, goodsPage(id))
  await page.waitForSelector('[data-test=price]')
}

const textOf = (page: Page, name: string) => page.locator(`[data-test=${name}]:visible`).last().textContent()
const tap = (page: Page, name: string) => page.locator(`[data-test=${name}]:visible`).last().click()

async function choose(page: Page, ...values: string[]) {
  for (const value of values)
    await page.locator('[data-test=spec]:visible', { hasText: new RegExp(`^\\s*${value}\\s*(缺货)?\\s*$`) }).click()
}

async function typeQuantity(page: Page, row: number, quantity: string) {
  await page.locator('[data-test=quantity]:visible').nth(row).click()
  await page.locator('[data-test=quantity] input').fill(quantity)
  await page.locator('[data-test=quantity] input').blur()
}

/** What the server holds in the cart. */
async function cartOf(page: Page) {
  const authorization = await page.evaluate(() => localStorage.getItem('token')!)
  const { data } = await (await page.request.get('/customer/api/basket/list', { headers: { authorization } })).json()
  return data.flatMap((group: any) => group.baskets)
}

const orderOf = (page: Page) => Object.fromEntries(new URL(page.url().replace('/#', '')).searchParams)

test('puts the chosen specification into the cart', async ({ page }) => {
  await logIn(page)
  await openGoods(page, '4001')
  await tap(page, 'add-cart')
  await choose(page, '滋润型', '50g×2')
  await tap(page, 'more')
  expect(await textOf(page, 'stock')).toContain('剩余')
  await tap(page, 'confirm')
  await page.waitForSelector('text=已添加到购物车')
  expect((await cartOf(page))[0]).toMatchObject({ basketCount: 2, productSku: { skuSpec: '滋润型，50g×2' } })
})

test('keeps the chosen specification, at one price on page and sheet', async ({ page }) => {
  await logIn(page)
  await openGoods(page, '1001')
  await tap(page, 'choose')
  await choose(page, '7.5kg 礼盒装')
  const prices = () => page.locator('[data-test=price]:visible').allTextContents()
  expect(await prices()).toEqual(['￥88.80￥104.70', '￥88.80￥104.70'])
  expect(await page.getByText(/会员\s*￥/).count()).toBe(0) // their price is that of the first specification
  await tap(page, 'confirm')
  await page.waitForURL('**/previewOrder**')
  await page.locator('uni-page:visible').getByText('￥88.80').first().waitFor()
  const reloaded = page.waitForResponse(/product\/skus/)
  await goBack(page)
  await reloaded
  await page.waitForSelector('[data-test=choose] >> text=7.5kg 礼盒装')
  await expect.poll(prices).toEqual(['￥88.80￥104.70']) // the sheet is still closing
})

test('a guest finds their choice again after the login page', async ({ page }) => {
  await openGoods(page, '5001')
  await tap(page, 'buy')
  await choose(page, '雾蓝', 'L')
  await tap(page, 'confirm')
  await page.waitForURL('**/appLogin**')
  await goBack(page)
  await page.waitForSelector('.is-chosen:has-text("雾蓝")')
})

test('shows the price of the chosen specification, whichever response comes last', async ({ page }) => {
  await logIn(page)
  const answer = await hold(page, /sku\/info\/600401/)
  await openGoods(page, '6004') // only the right-handed mouse is in the flash sale
  await tap(page, 'choose')
  await choose(page, '左手')
  await answer()
  expect(await textOf(page, 'price')).toContain('99.00')
  await choose(page, '右手')
  await expect.poll(() => textOf(page, 'price')).toContain('69.00')
})

test('says what cannot be had when it is asked for', async ({ page }) => {
  await openGoods(page, '5001')
  await tap(page, 'buy')
  expect(await page.locator('.spec-value.is-sold-out').textContent()).toContain('XXL')
  await typeQuantity(page, 0, '9999')
  await page.waitForSelector('text=商品库存不足')
  expect(await textOf(page, 'stock')).toContain((await textOf(page, 'quantity'))!.trim())
  await choose(page, 'XXL')
  await tap(page, 'confirm')
  await page.waitForSelector('text=商品库存不足')
  expect(page.url()).toContain('goods/info')
})

test('tells the limit of a goods to whoever wants more', async ({ page }) => {
  await openGoods(page, '4003')
  await tap(page, 'buy')
  for (let pieces = 1; pieces < 4; pieces++)
    await tap(page, 'more')
  await page.waitForSelector('text=已超过限购数量')
})

test('opens with the price that the list has told, and keeps it until the server has responded', async ({ page }) => {
  await openApp(page, '/pages/classify/searchResult?keyword=鼠标')
  await arm(page, [{ path: 'product/info', delay: 300 }, { path: 'product/skus', delay: 600 }, { path: 'sku/info', delay: 600 }])
  await page.evaluate(() => {
    const prices = (window as any).prices = new Set<string>()
    setInterval(() => document.querySelectorAll('[data-test=price]').forEach(price => prices.add(price.textContent!.split('￥')[1])), 20)
  })
  await page.click('[data-test=goods]')
  await page.waitForSelector('[data-test=flash-sale] >> text=/\\d\\d:\\d\\d:\\d\\d$/')
  expect(await page.evaluate(() => [...(window as any).prices])).toEqual(['69.00'])
})

test.for(['product/info', 'config/init'])('a lost connection says so and can be tried again: %s', async (path, { page }) => {
  await arm(page, [{ path, drop: true }])
  await openApp(page, '/pages/classify/goods/info/index?id=4001')
  await page.waitForSelector('text=网络连接不太顺畅')
  await arm(page, [])
  await page.click('text=再试一次')
  await page.waitForSelector('[data-test=price]')
})

test('sells a goods whose form cannot be asked for', async ({ page }) => {
  await logIn(page)
  await arm(page, [{ path: 'form/get', drop: true }])
  await openGoods(page, '4001')
  await tap(page, 'add-cart')
  await tap(page, 'confirm')
  await page.waitForSelector('text=已添加到购物车')
})

test('offers its coupons when the specifications cannot be had', async ({ page }) => {
  await arm(page, [{ path: 'product/skus', drop: true }])
  await openGoods(page, '1001')
  await tap(page, 'coupons')
  await page.locator('.sar-popup:visible').getByText('领取').first().waitFor()
})

test('keeps everything when the cart cannot be reached', async ({ page }) => {
  await logIn(page)
  await openGoods(page, '4001')
  await tap(page, 'add-cart')
  await choose(page, '滋润型')
  await arm(page, [{ path: 'api/basket', drop: true }])
  await tap(page, 'confirm')
  await page.waitForSelector('text=网络连接不太顺畅')
  await arm(page, [])
  await tap(page, 'confirm')
  await page.waitForSelector('text=已添加到购物车')
  expect((await cartOf(page))[0].productSku.skuSpec).toBe('滋润型，50g')
})

test.for([
  ['2004', '该商品已下架'],
  ['1', '商品不存在'],
  ['6006', '商品已经卖光'],
])('goods %s: %s', async ([id, text], { page }) => {
  await openApp(page, goodsPage(id))
  await page.waitForSelector(`text=${text}`)
})

test('keeps a filled form when another specification is chosen, and sends it with the goods', async ({ page }) => {
  await logIn(page)
  await openGoods(page, '3005')
  await tap(page, 'add-cart')
  await tap(page, 'confirm') // the engraving must be known first
  await tap(page, 'submit-form')
  expect(await page.locator('[data-test=missing]').count()).toBe(2)
  await page.locator('[data-test=field] input').first().fill('小满')
  await page.click('text=手写体')
  await page.click('text=礼盒包装')
  await tap(page, 'submit-form')
  await page.waitForSelector('text=已填写')
  await choose(page, '松石绿')
  await tap(page, 'confirm')
  await page.waitForSelector('text=已添加到购物车')
  const [line] = await cartOf(page)
  expect(line.productSku.skuSpec).toBe('松石绿')
  expect(line.formJson).toContain('小满')
})

test('orders no greeting card that the form says nothing of', async ({ page }) => {
  await logIn(page)
  await openGoods(page, '7002')
  await tap(page, 'choose')
  await choose(page, '50cm')
  const typeName = async (name: string) => {
    await tap(page, 'form')
    await page.locator('[data-test=field] input:visible').first().fill(name)
  }
  await typeName('小满')
  await tap(page, 'submit-form')
  await page.waitForSelector('text=已填写')
  await tap(page, 'confirm')
  await page.waitForURL('**/previewOrder**')
  await goBack(page)
  await tap(page, 'add-cart')
  await page.waitForSelector('text=已填写')
  await page.waitForTimeout(1000) // taps of one second are one tap
  await tap(page, 'confirm')
  await page.waitForSelector('text=已添加到购物车')
  expect((await cartOf(page))[0].formJson).toContain('小满')

  await tap(page, 'add-cart')
  await page.waitForSelector('text=未填写')
  await typeName('小雨')
  await tap(page, 'close') // without submitting it
  await page.waitForTimeout(1000)
  await tap(page, 'confirm')
  await expect.poll(async () => (await cartOf(page))[0].basketCount).toBe(2)
  expect((await cartOf(page))[0].formJson).not.toMatch(/小满|小雨/)
})

test('an ordered greeting card goes with no other order', async ({ page }) => {
  await logIn(page)
  await openGoods(page, '7002')
  await tap(page, 'choose')
  await choose(page, '50cm')
  await tap(page, 'more')
  await tap(page, 'form')
  await page.locator('[data-test=field] input:visible').first().fill('小满')
  await tap(page, 'submit-form')
  await page.waitForSelector('text=已填写')
  await tap(page, 'confirm')
  await page.waitForURL('**/previewOrder**')
  await tap(page, 'pay-SYS')
  await tap(page, 'submit')
  await typePassword(page)
  await page.waitForURL('**/order/success**')
  await goBack(page)
  await tap(page, 'choose')
  await page.waitForSelector('text=未填写')
  expect(await textOf(page, 'quantity')).toMatch(/^\s*1\s*$/)
})

test('a guest logs in before a form that comes late is filled in', async ({ page }) => {
  const answer = await hold(page, /form\/get/)
  await openGoods(page, '7002')
  await tap(page, 'buy-alone')
  await answer()
  await tap(page, 'form')
  await page.waitForURL('**/appLogin**')
})

test('orders wholesale by the tier that all pieces reach together', async ({ page }) => {
  await logIn(page)
  await openGoods(page, '2005')
  await tap(page, 'buy')
  await typeQuantity(page, 0, '6')
  await tap(page, 'confirm')
  await page.waitForSelector('text=购买数量未达起批量')
  const firstTier = await textOf(page, 'tier')
  await typeQuantity(page, 1, '4')
  expect(await textOf(page, 'tier')).not.toBe(firstTier)
  expect(await textOf(page, 'wholesale-total')).toContain('509.00')
  await tap(page, 'confirm')
  await page.waitForURL('**/previewOrder**')
  expect(JSON.parse(decodeURIComponent(orderOf(page).buys))).toEqual({ buys: [{ qty: 6, sku: '200501' }, { qty: 4, sku: '200502' }] })
})

test('puts into the cart what was chosen since the last time', async ({ page }) => {
  await logIn(page)
  await openGoods(page, '2005')
  for (const row of [0, 1]) {
    await tap(page, 'add-cart')
    await typeQuantity(page, row, '10')
    await tap(page, 'confirm')
    await page.waitForSelector('text=已添加到购物车')
    await page.waitForSelector('[data-test=confirm]', { state: 'hidden' })
  }
  expect(await cartOf(page)).toMatchObject([{ prodId: '2005', basketCount: 10 }, { prodId: '2005', basketCount: 10 }, {}, {}, {}, {}])
})

test('makes a poster whose code leads to the goods', async ({ page }) => {
  await logIn(page)
  await openGoods(page, '4001')
  await tap(page, 'share')
  expect(await scanPoster(page)).toContain('/pages/classify/goods/info/index&scene=id=4001')
})
