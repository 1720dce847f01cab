/*
 * Looks at lists of goods under strain: a long scroll, quick changes between tabs and a lost
 * network. In each case the cards that end up on the screen are compared with what belongs there,
 * polling where the app needs time to catch up.
 */
import { expect } from 'vitest'
import { test } from './phone'

test('keeps only the cards around the screen, however far one scrolls', async ({ start }) => {
  const phone = await start()
  const home = await phone.screen('pages/tabbar/index')
  const cards = home.locator('.goods-item.layout4:not(.is-placeholder)')
  const texts = () => cards.allTextContents()
  await cards.first().waitFor()
  const first = await cards.first().textContent()
  const scroll = (distance: number) => home.evaluate(distance => scrollBy(0, distance), distance)
  // Each round scrolls another 2000 pixels before it reads the cards, so the poll itself moves the
  // page until the first card is gone. The way back does the same in steps of 500.
  await expect.poll(async () => {
    await scroll(2000)
    return texts()
  }, { timeout: 20_000 }).not.toContain(first)
  // An empty list would also lack the first card, so this makes sure that cards are still drawn.
  expect(await cards.count()).toBeGreaterThan(10)
  await expect.poll(async () => {
    await scroll(-500)
    return texts()
  }, { timeout: 20_000 }).toContain(first)
})

test('finds its way through tabs of goods, however fast they are tapped', async ({ start }) => {
  const tab = (title: string, id: string) => ({ title, goodsType: 2, goodsCategory: { id }, categoryGoodsNumber: 4 })
  const pageLayout = JSON.stringify([
    { componentsName: 'goodsTab', layoutType: 4, titleShow: true, reachBottom: true, tabList: [tab('水果', '10'), tab('零食', '20'), tab('茶', '30')] },
  ])
  const phone = await start({ faults: [{ path: 'page/detail', answer: { code: 200, data: { pageId: 5, pageName: '', text: { pageLayout } } } }] })
  await phone.screen('pages/tabbar/index')
  phone.run('uni.navigateTo({ url: "/pages/preview/index?id=5" })')
  const page = await phone.screen('pages/preview/index')
  await page.locator('.goods-item').first().waitFor()
  for (const name of ['零食', '茶', '水果', '零食', '茶']) {
    await page.click(`[data-test=goods-tab] >> text=${name}`)
    // Short enough that the next tap may come while goods of the tab before are still being
    // fetched.
    await page.waitForTimeout(150)
  }
  await page.waitForSelector('text=明前龙井')
  // A late answer for a tab that was left must not be drawn under the last one tapped.
  expect((await page.locator('.goods-item').allTextContents()).join()).not.toContain('每日坚果')
})

test('asks again for what was lost in a tunnel, once the network is back', async ({ start }) => {
  const phone = await start({ faults: ['flashSale', 'product/list'].map(path => ({ path, drop: true })) })
  const home = await phone.screen('pages/tabbar/index')
  // Two kinds of request are dropped, so two blocks offer a retry. Index 1 waits for the second of
  // them.
  await home.getByText('再试一次').nth(1).waitFor()
  // The faults go before the network returns, or the repeated requests would be dropped too.
  await phone.arm([])
  phone.reconnect()
  for (const goods of ['奶香草莓', '高原红富士'])
    await home.locator('.layout-blocks').getByText(goods).first().waitFor()
})
