import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { arm, hold, logIn, openApp, test } from './app'
import { openLoggedIn } from './steps'

const storeIdOf = (page: Page) => page.evaluate(() => localStorage.getItem('storeId'))

function requestsTo(page: Page, path: string) {
  const urls: string[] = []
  page.on('request', request => request.url().includes(path) && urls.push(request.url()))
  return urls
}

test('a link cannot call another operation', async ({ page }) => {
  await logIn(page)
  const calls = requestsTo(page, 'logOff')
  await openApp(page, '/pages/information/info?id=../../../../customer/api/logOff')
  await page.waitForSelector('text=/再试一次|不存在|暂无/')
  expect(calls).toEqual([])
})

test('foreign HTML stays in its box, and its pictures keep their proportions', async ({ page }) => {
  const square = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="900" height="900"/>')}`
  const content = `<div class="fixed inset-0" style="position:fixed;inset:0;margin-top:-300px;height:600px;background:red"></div>
    <img src="${square}" style="width:900px;height:900px"><table style="width:2000px"><tr><td>宽</td></tr></table>`
  await arm(page, [{ path: 'article/detail', answer: { code: 200, data: { title: '盖不住的标题', content } } }])
  await openApp(page, '/pages/information/info?id=1')
  await page.locator('uni-page-body').getByText('盖不住的标题').click() // fails when something covers it
  const shape = () => page.locator('uni-rich-text img').evaluate((picture: HTMLImageElement) => [picture.width <= 390, picture.width / picture.height])
  await expect.poll(shape).toEqual([true, 1])
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(390)
})

test('a framed site can neither replace the app nor move it, and there is a way home', async ({ page }) => {
  await page.route('**/site.html', route => route.fulfill({ contentType: 'text/html', body: '<button>site</button>' }))
  await openApp(page, '/pages/tabbar/index')
  await openApp(page, `/pages/web?url=${encodeURIComponent(new URL('/site.html', page.url()).href)}`)
  const site = page.frameLocator('iframe').getByText('site')
  await site.click()
  await page.evaluate(() => addEventListener('message', ({ data }) => document.body.dataset.heard += ` ${data.type}`))
  const replaced = await site.evaluate(() => {
    parent.postMessage({ type: 'WEB_INVOKE_APPSERVICE', data: { name: 'navigateTo', arg: { url: '/pages/classify/search/index' } } }, '*')
    parent.postMessage({ type: 'last' }, '*')
    try {
      top!.location.href = '/site.html'
      return true
    }
    catch {
      return false
    }
  })
  expect(replaced).toBe(false)
  await page.waitForSelector('body[data-heard="undefined last"]')
  expect(page.url()).toContain('/pages/web')
  expect(await page.title()).toBe(new URL(page.url()).host)
  await page.locator('.uni-page-head-ft .uni-page-head-btn').click()
  await page.waitForURL('**/pages/tabbar/index')
})

test('the shop\'s own URL in a web view makes the app around it no single store\'s, and nobody its user\'s inviter', async ({ page }) => {
  await openApp(page, '/pages/tabbar/index')
  const link = new URL('/?from=merchant#/?storeId=2&salt=AB12', page.url()).href
  await page.goto(`/#/pages/web?url=${encodeURIComponent(link)}`)
  await page.frameLocator('iframe').getByText('灶边记食品专营店').first().waitFor()
  expect(await page.evaluate(() => [localStorage.getItem('storeId'), localStorage.getItem('userSalt')])).toEqual([null, null])
})

test('a closed platform is asked for its settings once', async ({ page }) => {
  const calls = requestsTo(page, 'basics/qiniu')
  await arm(page, [{ path: 'basics/qiniu', answer: { code: 503 } }, { path: 'config/init', answer: { code: 503 } }])
  await openApp(page)
  await page.waitForSelector('text=请先关注公众号')
  await page.waitForLoadState('networkidle')
  expect(calls).toHaveLength(1)
})

test('a shared link with a scene opens its page, and keeps the inviter', async ({ page }) => {
  await page.goto(`/#/pages/splash?url=${encodeURIComponent('/pages/classify/goods/info/index')}&scene=${encodeURIComponent('id=1001&salt=AB12')}&pc=GIFT1`)
  await page.waitForURL('/#/pages/classify/goods/info/index?id=1001&salt=AB12&pc=GIFT1')
  expect(await page.evaluate(() => [localStorage.getItem('userSalt'), localStorage.getItem('beerDeviceShareCode')])).toEqual(['AB12', 'GIFT1'])
})

test('whoever comes by a shared link finds a way home', async ({ page }) => {
  await page.goto(`/#/pages/splash?url=${encodeURIComponent('/pages/store/index?id=999')}`)
  await page.getByText('店铺不存在').waitFor()
  await page.click('.uni-page-head-hd .uni-page-head-btn')
  await page.waitForURL('**/pages/tabbar/index')
})

test('the URL of no page leads home, also when it is typed later', async ({ page }) => {
  await openApp(page, '/pages/mistyped?id=1')
  await page.waitForURL('**/pages/tabbar/index')
  await page.evaluate(() => void (location.hash = '#/pages/mistyped'))
  await page.waitForURL('**/pages/tabbar/index')
  await page.waitForSelector('text=限时秒杀')
})

test('the name of a chat outlasts a reload, unless a link has brought it', async ({ page }) => {
  await openLoggedIn(page, '/pages/public/msg/index')
  const store = '灶边记食品专营店'
  await page.getByText(store).click()
  await expect.poll(() => page.title()).toBe(store)
  await page.reload()
  await expect.poll(() => page.title()).toBe(store)

  const stranger = '官方退款专员'
  await openApp(page, new URL(page.url()).hash.slice(1).replace(/name=[^&]*/, `name=${encodeURIComponent(stranger)}`))
  await page.locator('textarea:visible').waitFor()
  expect(decodeURIComponent(page.url())).toContain(stranger)
  expect(await page.title()).not.toBe(stranger)
})

const words = '账户已冻结，请致电'

test.for([
  [`/pages/order/error?msg=${words}`, '支付失败'],
  [`/pages/user/wallet/currencyStatus?type=2&msg=${words}&account=${words}`, '转账失败'],
  [`/pages/user/collect/index?pageTitle=${words}`, '我的收藏'],
])('%s shows none of a stranger\'s words', async ([link, own], { page }) => {
  await openLoggedIn(page, link)
  await expect.poll(async () => `${await page.title()} ${await page.locator('uni-page-body').textContent()}`).toContain(own)
  expect(`${await page.title()} ${await page.locator('uni-page-body').textContent()}`).not.toContain(words)
})

test.for([`/?url=${encodeURIComponent('/pages/order/success?type=4')}`, `/?url=${encodeURIComponent(`/pages/order/error?msg=${words}`)}`, '/pages/404?type=2'])(
  'the link %s opens the home page',
  async (link, { page }) => {
    await logIn(page)
    await page.goto(`/#${link}`)
    await page.waitForURL('/#/pages/tabbar/index')
  },
)

test('a post loads no picture from a host that its author has chosen', async ({ page }) => { // else the fixture fails
  const content = '<p>看图</p><img src="https://spy.example/1.png"><img src="//spy.example/2.png"><img src="/demo/pictures/mint/600x600/red-apple.svg">'
  await arm(page, [{ path: 'forum/info', answer: { code: 200, data: { title: '帖子', content } } }])
  await openApp(page, '/pages/user/discuss/info?id=1')
  await expect.poll(() => page.locator('uni-rich-text img[src]').count()).toBe(1)
})

test.for([
  ['/pages/classify/search/index?storeId=1', null],
  ['/pages/tabbar/index?storeId=1', '1'],
  ['/?storeId=1', '1'],
] as const)('starting at %s makes it the app of store %s', async ([link, storeId], { page }) => {
  await openApp(page, link)
  expect(await storeIdOf(page)).toBe(storeId)
})

test('the home of an unknown store says so, and leads to the mall', async ({ page }) => {
  await openApp(page, '/pages/tabbar/index?storeId=999')
  await page.locator('uni-page-body').getByText('店铺不存在').waitFor()
  await page.click('text=去商城首页')
  await page.waitForSelector('text=￥')
  await page.reload()
  await page.waitForSelector('text=￥')
  expect(await storeIdOf(page)).toBeNull()
})

test.for([['home', '/pages/tabbar/index'], ['settings', '/pages/public/setting/index']])('a store\'s app has a way back to the mall in its %s', async ([place, path], { page }) => {
  if (place === 'settings')
    await logIn(page)
  await openApp(page, '/?storeId=2')
  await page.waitForURL('**/pages/tabbar/index')
  await openApp(page, path)
  await page.click('text=去商城首页')
  await page.waitForURL('**/pages/tabbar/index')
  expect(await storeIdOf(page)).toBeNull()
  await page.waitForSelector('text=附近') // a tab that only the mall has
})

test('a block that is made under another page leaves that page\'s title alone', async ({ page }) => {
  const answer = await hold(page, /page\/home/)
  await openApp(page, '/pages/tabbar/index?storeId=1')
  await page.click('text=购物车')
  await expect.poll(() => page.title()).toBe('购物车')
  const storeRequests = requestsTo(page, 'store/info')
  const lastBlock = page.waitForResponse(/storeId=1/)
  await answer()
  await lastBlock
  expect([storeRequests, await page.title()]).toEqual([[], '购物车'])
  const storeInfo = page.waitForResponse(/store\/info/)
  await page.getByText('首页', { exact: true }).click()
  const { data: store } = await (await storeInfo).json()
  await expect.poll(() => page.title()).toBe(store.name)
})
