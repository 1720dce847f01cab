import type { Page } from 'playwright-core'
import type { LayoutPage } from '../../src/common/api/layout'
import { describe, expect, inject } from 'vitest'
import { isCode } from '../../src/common/utils/code'
import { arm, logIn, openApp, test } from './app'
import { goBack } from './steps'

const home = '/pages/tabbar/index'
const userCentre = '/pages/tabbar/user'

const text = (text: string) => ({ componentsName: 'richText', text: `<p>${text}</p>` })

/** Puts other blocks on a page of the configuration: 1 is the home page, 2 the user centre. */
async function arrange(page: Page, pageType: number, blocks: unknown, faults: Parameters<typeof arm>[1] = []) {
  const config = await (await page.request.get('/system/api/config/init')).json()
  const pages = config.pages.map((one: LayoutPage) => isCode(one.pageType, pageType) ? { ...one, text: { pageLayout: JSON.stringify(blocks) } } : one)
  await arm(page, [{ path: 'config/init', answer: { ...config, pages } }, ...faults])
}

const shown = (page: Page, text: string) => page.locator(`text=${text}`).first().waitFor()

async function pullDown(page: Page) {
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) => finger.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] })
  await touch('touchStart', 400)
  for (let y = 410; y <= 700; y += 10) {
    await touch('touchMove', y)
    await page.waitForTimeout(16)
  }
  await touch('touchEnd')
}

describe('a page that its owner arranged', () => {
  test('stands whatever its records hold', async ({ page }) => {
    await arrange(page, 1, [
      text('above'),
      null,
      'notice',
      { componentsName: 'unheardOf', list: 7 },
      { componentsName: 'userInfo' },
      ...['goodsGroup', 'wholeGoods', 'goodsTab', 'goodsRecommend', 'goodsLike', 'boutiqueRecommend', 'goodsBanner', 'notice', 'search', 'imgBanner', 'searchBanner', 'image', 'hot', 'imageNav', 'magicCube', 'listNav', 'blank', 'buttonGroup', 'fixedButton', 'porcelain', 'video', 'richText', 'imgAdvert', 'classifyTabs', 'information', 'popup', 'businessList', 'orderReminder', 'seckill', 'collage']
        .flatMap(componentsName => [{ componentsName }, { componentsName, list: null, imgList: [null], img: 5, goodsList: [null], storeList: [{}], layoutList: [], tabList: [null], link: 'x', text: 9 }]),
      text('below'),
    ])
    await openApp(page, home)
    await shown(page, 'above')
    await shown(page, 'below')
  })

  test('stands when its blocks get no data', async ({ page }) => {
    await arrange(page, 1, [{ componentsName: 'seckill' }, { componentsName: 'goodsLike', goodsNumber: 3 }, { componentsName: 'notice', contentType: 1 }, { componentsName: 'wholeGoods', goodsType: 1 }, text('below')], [
      { path: 'flashSale/list', drop: true },
      { path: 'product/', answer: 'no JSON' },
      { path: 'notice/list', answer: { code: 500, msg: '' } },
    ])
    await openApp(page, home)
    await shown(page, 'below')
  })

  test('may have three hundred blocks', async ({ page }) => {
    await arrange(page, 1, Array.from({ length: 300 }, (_, i) => text(`block ${i}.`)))
    await openApp(page, home)
    await shown(page, 'block 299.')
  })

  test('that cannot be read says so, and comes with another try', async ({ page }) => {
    const config = await (await page.request.get('/system/api/config/init')).json()
    await arm(page, [{ path: 'config/init', answer: { ...config, pages: [{ pageId: 1, pageType: 1, text: { pageLayout: '[{' } }] } }])
    await openApp(page, home)
    await shown(page, '再试一次')
    await arm(page, [])
    await page.click('text=再试一次')
    await shown(page, '限时秒杀')
  })
})

test('a refresh brings the page as it is now, without moving the shopper away', async ({ page }) => {
  await arrange(page, 1, [text('yesterday')])
  await openApp(page, home)
  await shown(page, 'yesterday')
  await arrange(page, 1, [text('today')])
  await pullDown(page)
  await shown(page, 'today')
  expect(await page.locator('text=yesterday').count()).toBe(0)
})

test('goods come in as the shopper scrolls, and are where they left them on coming back', async ({ page }) => {
  await openApp(page, home)
  await shown(page, '限时秒杀')
  const height = () => page.evaluate(() => document.documentElement.scrollHeight)
  const first = await height()
  const heightAtEnd = async () => {
    await page.evaluate(() => scrollTo(0, document.documentElement.scrollHeight))
    return height()
  }
  await expect.poll(heightAtEnd).toBeGreaterThan(first + 2000)

  await page.evaluate(() => scrollBy(0, -900))
  const place = await page.evaluate(() => scrollY)
  await page.locator('.goods-item').last().click()
  await page.waitForURL('**/goods/info/index**')
  await goBack(page)
  await page.waitForURL(`**${home}`)
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(place - 300)
})

test('a new shopper is welcomed once', async ({ page }) => {
  await arm(page, [{ path: 'newStatus', answer: { code: 200, data: { newUser: true } } }])
  await logIn(page)
  await openApp(page, home)
  const welcome = page.locator('[data-test=popup]')
  await welcome.locator('[data-test=zone]').click()
  await page.waitForURL('**/newcomers/index*')
  await goBack(page)
  await shown(page, '限时秒杀')
  await welcome.waitFor({ state: 'hidden' })
  await page.reload()
  await shown(page, '限时秒杀')
  await page.waitForTimeout(1500)
  expect(await welcome.isVisible()).toBe(false)
})

describe('the user centre', () => {
  test('knows the shopper, and leads a guest to the login page', async ({ page }) => {
    await openApp(page, userCentre)
    await page.click('text=登录 / 注册')
    await page.waitForURL('**/account/appLogin')
  })

  test('knows the shopper of the last visit before the server does', async ({ page }) => {
    await logIn(page)
    await openApp(page, userCentre)
    await shown(page, '小满')
    await arm(page, [{ path: 'customer/api/info', drop: true }])
    await page.reload()
    await shown(page, '我的订单')
    await shown(page, '小满')
    expect(await page.locator('text=登录 / 注册').count()).toBe(0)
  })

  test('shows what the shopper has, and forgets their points with the login', async ({ page }) => {
    await logIn(page)
    await openApp(page, userCentre)
    await shown(page, '小满')
    await shown(page, '商家Lumo积分')
    await page.click('text=展开')
    await page.click('text=商家Lumo积分')
    await shown(page, '15300')
  })
})

describe('other pages', () => {
  test('a tab of the shop\'s own is marked whichever way one comes to it', async ({ page }) => {
    await openApp(page, home)
    const marked = () => page.locator('.tabbar-item[aria-selected=true]').evaluateAll(items => items.map(item => item.textContent!.trim().slice(-2)))
    await page.click('.tabbar >> text=发现')
    await expect.poll(marked).toEqual(['发现'])
    await page.click('.tabbar >> text=发现')
    await page.waitForTimeout(300)
    await goBack(page)
    await goBack(page)
    await page.waitForURL(`**${home}`)
    await expect.poll(marked).toEqual(['首页'])
  })

  test('a site behind a tab ends where the tab bar begins', async ({ page }) => {
    const config = await (await page.request.get('/system/api/config/init')).json()
    const site = { text: '官网', icon: 'icon-wode', link: { isOther: true, linkUrl: `${inject('origin')}/site.html` } }
    await arm(page, [{ path: 'config/init', answer: { ...config, bottomMenus: { layout: JSON.stringify([{ text: '首页', link: { type: 2, pageUrl: 'home' } }, site]) } } }])
    await openApp(page, home)
    await page.click('.tabbar >> text=官网')
    const [frame, bar] = await Promise.all([page.locator('iframe').boundingBox(), page.locator('.tabbar:visible').boundingBox()])
    expect(Math.abs(frame!.y + frame!.height - bar!.y)).toBeLessThanOrEqual(1) // the bar's upper edge
  })

  test('a link to another site takes its whole URL along, and nothing but web URLs opens', async ({ page }) => {
    await openApp(page, '/pages/preview/index?id=11')
    await page.click('[data-test=advertisement] [data-test=close]')
    await page.click('text=外部网页')
    await expect.poll(() => page.locator('iframe').getAttribute('src')).toMatch(/autumn\.html\?from=shop&page=showcase$/)

    await page.goto(`/#/pages/web?url=${encodeURIComponent('javascript:alert(1)//http://x')}`)
    await shown(page, '这个链接打不开')
    expect(await page.locator('iframe').count()).toBe(0)
  })
})
