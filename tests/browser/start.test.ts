import { expect } from 'vitest'
import { arm, logIn, openApp, test } from './app'
import { goBack } from './steps'

test('opens with the home tab and asks nobody else for anything', async ({ page }) => {
  await openApp(page)
  await page.waitForURL('**/pages/tabbar/index')
  await page.locator('uni-tabbar').waitFor({ state: 'hidden' }) // the runtime's own
  await page.click('text=购物车')
  await page.waitForURL('**/pages/tabbar/shoppingCart')
  await page.waitForTimeout(3500) // what the runtime puts off until after the start
})

test('waits on the splash page for a shop that does not respond, and opens on a second try', async ({ page }) => {
  await arm(page, [{ path: 'system/api', drop: true }])
  await openApp(page)
  await page.waitForSelector('text=再试一次')
  await arm(page, [])
  await page.click('text=再试一次')
  await page.waitForURL('**/pages/tabbar/index')
  await page.waitForSelector('text=￥') // what the first try should have brought
})

test.for([
  ['/?salt=50%&pc=9&url=%2Fpages%2Fclassify%2Fgoods%2Finfo%2Findex%3Fid%3D1001', '/pages/classify/goods/info/index?id=1001'],
  ['/?url=/pages/gone', '/pages/tabbar/index'],
  ['/pages/gone', '/pages/tabbar/index'],
])('leads from %s to %s', async ([link, target], { page }) => {
  await page.goto(`/#${link}`)
  await page.waitForURL(`/#${target}`)
})

test('finds its own pictures when it is served below a path', async ({ page }) => {
  await page.route('/shop/**', async route => route.fulfill({ response: await route.fetch({ url: route.request().url().replace('/shop/', '/') }) }))
  const asked: string[] = []
  page.on('request', request => asked.push(new URL(request.url()).pathname))
  await page.goto('/shop/#/')
  await page.waitForURL('**/pages/tabbar/index')
  await page.goto('/shop/#/pages/public/account/supperAppLogin')
  const own = () => asked.filter(path => /\/static\/.*\.png$/.test(path))
  await expect.poll(own).toContainEqual(expect.stringMatching(/tarveldemo0+\.png/))
  expect(own().filter(path => !path.startsWith('/shop/'))).toEqual([])
})

test('shows the pictures of the shop, and opens what is tapped', async ({ page }) => {
  const config = await (await page.request.get('/system/api/config/init')).json()
  const splash = { ...JSON.parse(config.start.layout), open: true }
  await arm(page, [{ path: 'config/init', answer: { ...config, start: { layout: JSON.stringify(splash) } } }])
  await openApp(page)
  await page.locator('uni-swiper img').first().click()
  await page.waitForURL('**/pages/classify/**')
  await goBack(page)
  await page.click('text=/^跳过\\d$/')
  await page.waitForURL('**/pages/tabbar/index')
})

test('keeps the login when the app is opened again', async ({ page }) => {
  await logIn(page)
  await openApp(page)
  const shopper = () => page.evaluate(() => localStorage.getItem('userInfo'))
  await expect.poll(shopper).toContain('13800138000')
  await page.evaluate(() => localStorage.removeItem('userInfo'))
  await page.reload()
  await expect.poll(shopper).toContain('13800138000')
})

test('stays closed to a user whom the server sends away while the shop opens', async ({ page }) => {
  await logIn(page)
  await arm(page, [{ path: 'customer/api/info', answer: { code: 511 } }, { path: 'config/init', delay: 1500 }])
  const opened = page.waitForResponse(/config\/init/)
  await openApp(page)
  const refusal = page.getByText('微信要求您的授权')
  await refusal.waitFor()
  await opened
  await page.waitForTimeout(500) // for whatever would still lead away
  expect(await refusal.isVisible()).toBe(true)
})

test('a reload of a closed shop finds it closed or open, as it is then', async ({ page }) => {
  const closed = page.getByText('请先关注公众号')
  await arm(page, [{ path: 'api/', answer: { code: 503 } }])
  await openApp(page, '/pages/tabbar/index')
  await closed.waitFor()
  const asked = page.waitForResponse(/config\/init/)
  await page.reload()
  await asked
  await closed.waitFor()
  await arm(page, [])
  await page.reload()
  await page.waitForURL('**/pages/tabbar/index')
  await page.waitForSelector('text=限时秒杀')
})

test('receives the first visitor of an English shop in English, with the pictures of its tab bar', async ({ page }) => {
  const picture = 'scan-line-ffffff.svg'
  await page.route('**/config/init', async (route) => {
    const response = await route.fetch()
    const config = await response.json()
    const [home, ...others] = JSON.parse(config.bottomMenus.layout)
    config.bottomMenus.layout = JSON.stringify([{ ...home, custom: true, default_img: picture, active_img: picture }, ...others])
    const english = JSON.parse(JSON.stringify(config).replaceAll('生鲜果蔬', 'Fresh food'))
    await route.fulfill({ json: route.request().headers().lang === 'en_US' ? english : config })
  })
  await arm(page, [{ path: 'basics/qiniu', delay: 1500, answer: { code: 200, siteClient: 'en_US', host: '/demo/shop/' } }])
  await openApp(page)
  await page.waitForSelector('text=Fresh food')
  expect(await page.locator('.tabbar img').getAttribute('src')).toContain(`/demo/shop/${picture}`)
})
