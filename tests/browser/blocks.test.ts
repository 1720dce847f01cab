import type { Page } from 'playwright-core'
import { describe, expect } from 'vitest'
import { arm, logIn, openApp, test } from './app'
import { goBack } from './steps'

/** The page that shows every block in each of its looks. */
async function openShowcase(page: Page) {
  await openApp(page, '/pages/preview/index?id=11')
  await page.click('[data-test=advertisement] [data-test=close]')
  await page.locator('[data-test=advertisement]').waitFor({ state: 'detached' })
}

describe('the page of samples', () => {
  test('shows each block, and fetches pictures only as they come near', async ({ page }) => {
    const pictures = new Set<string>()
    page.on('request', request => request.resourceType() === 'image' && pictures.add(request.url()))
    await openShowcase(page)
    const lowSamples = () => page.locator('.layout-blocks > uni-view').evaluateAll((places, names) => names.filter((name) => {
      const sample = places[places.findIndex(place => place.textContent!.trim() === name) + 1]
      return !sample || Math.max(0, ...[...sample.children].map(child => child.getBoundingClientRect().height)) <= 30
    }), ['轮播搜索', '系统公告', '卡片，短线', '自由网格', '四宫格', '瓷片', '左轮播右图片', '热区', '图标组，五列', '店铺与商品', '资讯，两列', '会员码'])
    await expect.poll(lowSamples).toEqual([])

    const first = pictures.size
    await page.locator('text=会员码').first().scrollIntoViewIfNeeded()
    await expect.poll(() => pictures.size).toBeGreaterThan(first + 3)
  })

  test('leads wherever a link can lead', async ({ page }) => {
    await openShowcase(page)
    const follow = async (name: string, target: string) => {
      await page.click(`text="${name}"`)
      await page.waitForURL(target)
      await goBack(page)
      await page.waitForURL('**/preview/index**')
    }
    await follow('页面', '**/goods/info/index?id=1001')
    await follow('外部网页', '**/pages/web?**')
    await page.click('text="没有链接"')
    await page.click('text="弹窗"')
    await page.click('[data-test=popup] [data-test=close]')
    await page.locator('[data-test=popup]').waitFor({ state: 'hidden' })
    await page.click('text="弹窗"')
    await page.click('[data-test=popup] [data-test=zone]')
    await page.waitForURL('**/shoppingCart')
  })

  test('takes a tap on a part of a picture for that part', async ({ page }) => {
    await openShowcase(page)
    await page.locator('[data-test=zone] >> visible=true').nth(1).click()
    await page.waitForURL('**/tabbar/classify')
  })
})

test('a text of the shop\'s owner opens at its full length, and only its button closes it', async ({ page }) => {
  await openShowcase(page)
  const button = page.locator('text=我知道了')
  await page.locator('[data-test=notice]').nth(1).click()
  await button.waitFor()
  await page.mouse.click(10, 400)
  await page.waitForTimeout(400)
  await button.click()
  await button.waitFor({ state: 'hidden' })
})

test('articles come by category, and more of them at the end of the page', async ({ page }) => {
  await openApp(page, '/pages/tabbar/layout?index=2')
  const articles = page.locator('[data-test=article]')
  await expect.poll(() => articles.count()).toBe(4)
  await page.mouse.wheel(0, 5000)
  await page.locator('text=都被你看光啦').waitFor()
  const all = await articles.allTextContents()
  expect(new Set(all).size).toBe(all.length)

  await arm(page, [{ path: 'article/list', drop: true }])
  await page.click('text=吃点好的')
  const retry = page.locator('text=再试一次')
  await retry.waitFor()
  expect(await articles.count()).toBe(0) // those of the tab before are not the ones that were asked for
  await arm(page, [])
  await retry.click()
  await page.locator('text=番茄牛肉面').waitFor()
  expect(await page.locator('text=平台动态').count()).toBe(1)
})

test('articles whose categories were lost come with another try', async ({ page }) => {
  await arm(page, [{ path: 'article/category', drop: true }])
  await openApp(page, '/pages/tabbar/layout?index=2')
  const retry = page.locator('text=再试一次')
  await retry.waitFor()
  await arm(page, [])
  await retry.click()
  await expect.poll(() => page.locator('[data-test=article]').count()).toBe(4)
})

test('the user centre holds the code for the cash register, for as long as somebody is logged in', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/user')
  const card = page.locator('[data-test=member-code]')
  await card.locator('img').waitFor()
  expect(await card.textContent()).toMatch(/28\d{16}/)
  await page.evaluate(() => localStorage.clear())
  await page.reload()
  await expect.poll(() => card.textContent()).toContain('***')
  expect(await card.locator('img').count()).toBe(0)
})
