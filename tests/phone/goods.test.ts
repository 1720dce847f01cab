/*
 * Follows a shopper on the page of one item: choosing a specification for the cart, scrolling to
 * the introduction and sharing a poster. The poster is judged by reading the code on its canvas
 * back, not by comparing pictures.
 */
import type { Page } from 'playwright-core'
import jsQR from 'jsqr'
import { expect } from 'vitest'
import { test } from './phone'

const goodsPage = 'pages/classify/goods/info/index'

test('chooses a specification and puts it into the cart', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/${goodsPage}?id=4001' })`)
  const goods = await phone.screen(goodsPage)
  await goods.click('text=加入购物车')
  await goods.click('.spec-value:has-text("滋润型")')
  await goods.click('[data-test=confirm]')
  // The choice has to close before the app changes tabs, so that the cart is not opened too early.
  await goods.locator('.spec-value').first().waitFor({ state: 'hidden' })
  phone.run(`uni.switchTab({ url: '/pages/tabbar/shoppingCart' })`)
  const cart = await phone.screen('pages/tabbar/shoppingCart')
  await cart.getByText('滋润型，50g').waitFor()
})

/** The corner of the poster's canvas where the code stands. */
function codeOn(page: Page) {
  // Fractions keep the cut independent of the canvas size: at 1000 by 1000 it starts at 600, 740
  // and measures 400 by 260. The pixels leave the browser as a plain array, and the caller makes a
  // clamped one of them again for jsQR.
  return page.evaluate(() => {
    const canvas = document.querySelector<HTMLCanvasElement>('#goodsInfo-canvas canvas')!
    const { data, width, height } = canvas.getContext('2d')!.getImageData(canvas.width * 0.6, canvas.height * 0.74, canvas.width * 0.4, canvas.height * 0.26)
    return { data: [...data], width, height }
  })
}

test('draws the introduction once the shopper scrolls, or at once where it is in sight', async ({ start }) => {
  const phone = await start()
  await phone.screen('pages/tabbar/index')
  async function open() {
    phone.run(`uni.navigateTo({ url: '/${goodsPage}?id=4001' })`)
    const goods = await phone.screen(goodsPage)
    await goods.locator('text=用户评价(').waitFor()
    return { goods, pictures: goods.locator('.introduction img') }
  }
  const { goods, pictures } = await open()
  // The heading of the reviews has been waited for, so no pictures here means that they are held
  // back, not that the page is still empty.
  expect(await pictures.count()).toBe(0)
  await goods.evaluate(() => scrollTo(0, 20))
  await pictures.first().waitFor()

  phone.back()
  await phone.screen('pages/tabbar/index')
  const tall = await open()
  // At a height of 2000 the introduction is in sight without any scrolling.
  await tall.goods.setViewportSize({ width: 390, height: 2000 })
  await tall.pictures.first().waitFor()
})

test('draws the poster as a browser does', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  phone.run(`uni.navigateTo({ url: '/${goodsPage}?id=4001' })`)
  const goods = await phone.screen(goodsPage)
  await goods.click('[data-test=share]')
  await expect.poll(async () => {
    const { data, width, height } = await codeOn(goods)
    // Until the poster is drawn jsQR finds no code and gives null, which becomes an empty text,
    // and the poll tries again.
    return decodeURIComponent(jsQR(new Uint8ClampedArray(data), width, height)?.data ?? '')
  }, { timeout: 10_000 }).toContain(`/${goodsPage}&scene=id=4001`)
})
