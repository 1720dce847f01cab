import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { arm, hold, openApp, test } from './app'
import { goBack } from './steps'

const names = async (page: Page) => (await page.locator('[data-test=goods]').allInnerTexts()).join()
const prices = async (page: Page) => (await page.locator('[data-test=goods]').allInnerTexts()).map(text => Number(/￥\s*([\d,.]+)/.exec(text)![1]))

/** Types a keyword into the search page and searches it. */
async function search(page: Page, keyword: string) {
  await page.locator('[data-test=keyword] input').fill(keyword)
  await page.click('[data-test=search]')
}

test('searches what was typed, and remembers it once', async ({ page }) => {
  await openApp(page, '/pages/classify/search/index')
  await search(page, 'A&B=50%')
  await page.waitForSelector('text=暂无内容')
  expect(await page.locator('[data-test=keyword] input').last().inputValue()).toBe('A&B=50%')
  await goBack(page)
  await search(page, '牛奶')
  await page.waitForSelector('text=草饲纯牛奶')
  await goBack(page)
  await page.click('[data-test=history] >> text=A&B')
  await page.waitForURL('**/searchResult**')
  await goBack(page)
  expect(await page.locator('[data-test=history]').allInnerTexts()).toEqual(['A&B=50%', '牛奶'])

  await page.reload()
  await page.click('[data-test=clear]')
  await page.click('uni-modal >> text=确认')
  await page.waitForSelector('[data-test=history]', { state: 'detached' })
  expect(await page.evaluate(() => localStorage.getItem('seachHistory'))).toBeNull()
})

test('searches all that was typed, however quick the Enter', async ({ page }) => {
  await openApp(page, '/pages/classify/search/index')
  await page.locator('[data-test=keyword] input').focus()
  await page.keyboard.type('apple')
  await page.keyboard.press('Enter')
  await page.waitForURL('**/searchResult?keyword=apple')
})

test('sorts what it found, and finds stores, too', async ({ page }) => {
  await openApp(page, '/pages/classify/searchResult?keyword=鲜')
  await page.waitForSelector('[data-test=goods]')
  const cheapestFirst = (await prices(page)).sort((a, b) => a - b)
  const inRows = async () => {
    const all = await prices(page) // the left column, then the right one
    const left = Math.ceil(all.length / 2)
    return all.map((_, i) => all[i % 2 ? left + (i - 1) / 2 : i / 2])
  }
  await page.click('[data-test=filter] >> text=价格')
  await expect.poll(inRows).toEqual(cheapestFirst)
  await page.click('[data-test=filter] >> text=价格')
  await expect.poll(inRows).toEqual([...cheapestFirst].reverse())
  await page.click('[data-test=filter] >> text=店铺')
  await page.waitForSelector('text=禾野小集生鲜旗舰店')
  await page.locator('input').fill('咖啡') // typed, but not confirmed
  await page.click('[data-test=filter] >> text=销量')
  await page.waitForSelector('[data-test=goods] >> text=挂耳咖啡')
})

test('shows the goods of the category that was tapped last', async ({ page }) => {
  await openApp(page, '/pages/tabbar/classify')
  await page.waitForSelector('text=红富士苹果')
  const answer = await hold(page, /product\/list\?.*categoryId=20&?/)
  await page.click('[data-test=category] >> text=粮油零食')
  await page.click('[data-test=category] >> text=酒水茶饮')
  await page.waitForSelector('text=明前龙井')
  await answer()
  expect(await names(page)).not.toContain('每日坚果')
  await page.click('[data-test=menu] >> text=咖啡')
  await page.waitForSelector('text=明前龙井', { state: 'detached' })
  await page.waitForSelector('text=挂耳咖啡')
})

/** Draws a finger over the screen. */
async function pull(page: Page, from: number, to: number) {
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 250, y }] })
  await touch('touchStart', from)
  for (let step = 1; step <= 10; step++) {
    await touch('touchMove', from + (to - from) * step / 10)
    await page.waitForTimeout(16)
  }
  await touch('touchEnd')
}

const chosen = (page: Page) => page.locator('.menu-card-entry.is-chosen').textContent()

test('leads on to the next category from the end of the goods, and back from their top', async ({ page }) => {
  await openApp(page, '/pages/tabbar/classify')
  await page.waitForSelector('text=红富士苹果')
  await page.locator('.category-goods .uni-scroll-view').last().evaluate(list => list.scrollTo(0, 10_000))
  await page.waitForSelector('text=上滑查看下一分类')
  await pull(page, 600, 450)
  await expect.poll(() => chosen(page)).toBe('时令水果')
  await page.waitForSelector('text=红富士苹果')
  await pull(page, 400, 700)
  await expect.poll(() => chosen(page)).toBe('全部')
})

test('says that the network is down, and tries again', async ({ page }) => {
  const drop = (path: string) => arm(page, path ? [{ path, drop: true }] : [])
  const tryAgain = async () => {
    await page.waitForSelector('text=再试一次')
    await drop('')
    await page.click('text=再试一次')
  }
  await drop('category/list')
  await openApp(page, '/pages/tabbar/classify')
  await tryAgain()
  await page.waitForSelector('text=红富士苹果')

  await drop('product/list')
  await page.click('[data-test=category] >> text=酒水茶饮')
  await tryAgain()
  await page.waitForSelector('text=明前龙井')
})
