import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { untilStill } from '../screen'
import { logIn, openApp, test } from './app'
import { goBack, move, part, text } from './steps'

const goods = (id: number) => `/pages/classify/goods/info/index?id=${id}`
const apple = '高原红富士苹果'
const strawberry = '奶香草莓'
const blueberry = '云南蓝莓'
const store = '灶边记食品专营店'
const otherStore = '棉上云间家居馆'

const go = (page: Page, steps: number) => page.evaluate(steps => history.go(steps), steps)

test.for([['a phone', 390], ['a wide window', 1440]] as const)('on %s, another URL in the app\'s tab opens its own page, and Back the one before', async ([, width], { page }) => {
  await page.setViewportSize({ width, height: 844 })
  const app = width > 600 ? page.frameLocator('iframe') : page
  const shows = (words: string) => app.getByText(words).locator('visible=true').first().waitFor()
  const type = (url: string) => page.evaluate(url => void (location.hash = url), url)
  await page.goto(`/#${goods(1001)}`)
  await shows(apple)
  await type(goods(1002))
  await shows(strawberry)
  await go(page, -1)
  await shows(apple)
  await go(page, 1)
  await shows(strawberry)

  const shared = (id: number) => `/?url=${encodeURIComponent(`/pages/store/index?id=${id}`)}`
  await type(shared(2))
  await shows(store)
  await type(shared(3))
  await shows(otherStore)
  await go(page, -1)
  await shows(store)
  await type('/pages/nowhere')
  await shows('限时秒杀')
  await type('/?storeId=2')
  await shows('去商城首页')
})

test('Back finds the page of its URL beyond a reload and a switch of tabs', async ({ page }) => {
  await openApp(page, goods(1001))
  await text(page, apple).waitFor()
  await move(page, 'navigateTo', '/pages/store/index?id=2')
  await text(page, store).waitFor()
  await move(page, 'navigateTo', goods(1002))
  await text(page, strawberry).waitFor()
  await page.reload()
  await text(page, strawberry).waitFor()
  await go(page, -2)
  await text(page, apple).waitFor()

  await move(page, 'switchTab', '/pages/tabbar/shoppingCart')
  await text(page, '去逛逛').waitFor()
})

test('Forward finds the page of its URL beyond a reload, too, and what is opened there is a page of its own', async ({ page }) => {
  await openApp(page, goods(1001))
  await move(page, 'navigateTo', goods(1002))
  await text(page, strawberry).waitFor()
  await page.reload()
  await text(page, strawberry).waitFor()
  await go(page, -1)
  await text(page, apple).waitFor()
  await go(page, 1)
  await text(page, strawberry).waitFor()
  await move(page, 'navigateTo', goods(1003))
  await text(page, blueberry).waitFor()

  // An ordinary way back and forward does not start the app anew
  await page.evaluate(() => void ((window as any).isSameStart = true))
  await go(page, -1)
  await text(page, strawberry).waitFor()
  await go(page, 1)
  await text(page, blueberry).waitFor()
  expect(await page.evaluate(() => (window as any).isSameStart)).toBe(true)
})

test('a question is answered with no when its page is left, and takes nobody further back', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/user')
  await move(page, 'navigateTo', '/pages/order/index?type=3')
  const question = page.locator('.uni-modal', { hasText: '确认要收货吗' })
  const receive = page.getByText('确认收货', { exact: true }).locator('visible=true').first()
  await receive.click()
  await question.waitFor()
  await goBack(page)
  await page.waitForURL('**/pages/tabbar/user')
  await question.waitFor({ state: 'hidden' })

  await page.goForward()
  await receive.click()
  await question.waitFor()
  await move(page, 'navigateTo', '/pages/store/index?id=2')
  await question.waitFor({ state: 'hidden' })

  // A no to this one leaves the page
  const payment = page.locator('.uni-modal', { hasText: '取消买单' })
  for (const leave of [() => goBack(page), () => move(page, 'navigateBack')]) {
    await move(page, 'navigateTo', '/pages/systemPay/nearby/pay?id=48')
    await part(page, 'submit').click()
    await payment.waitFor()
    await leave()
    await payment.waitFor({ state: 'hidden' })
    await text(page, store).waitFor()
    expect(page.url()).toContain('/pages/store/index')
  }
})

test('whatever lies over a page goes with it', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/user')
  const cases: [url: string, open: () => Promise<unknown>, overlay: Locator][] = [
    ['/pages/systemPay/fastBankCard/binding', () => text(page, '请选择银行卡类型').click(), page.locator('.uni-actionsheet_toggle')],
    [goods(1001), () => page.locator('uni-swiper .load-image').first().click(), page.locator('#u-a-p > *')],
    ['/pages/systemPay/wallet/recharge', async () => {
      await part(page, 'pay-WX').click()
      await part(page, 'amount').locator('input').fill('5')
      await part(page, 'submit').click()
    }, page.locator('iframe')],
    ['/pages/systemPay/layoutForm/index?id=2', async () => {
      await part(page, 'field').first().locator('input').fill('周禾')
      await text(page, '法式可颂').click()
      await part(page, 'submit').click()
      await part(page, 'pay-ZFB').waitFor()
      await untilStill(page)
      await part(page, 'pay-ZFB').click()
    }, page.locator('iframe')],
  ]
  for (const [url, open, overlay] of cases) {
    await move(page, 'navigateTo', url)
    await open()
    await overlay.waitFor()
    await goBack(page)
    await overlay.waitFor({ state: 'detached' })
  }
})

test.for([['a phone', 390], ['a wide window', 1440]] as const)('on %s, a half-filled form is left only once its user agrees, whichever way the browser leads', async ([, width], { page }) => {
  await page.setViewportSize({ width, height: 844 })
  await logIn(page)
  await page.goto('/#/pages/tabbar/user')
  const app = width > 600 ? page.frame('app')! : page.mainFrame()
  const type = (url: string) => page.evaluate(url => void (location.hash = url), url)
  const field = app.locator('textarea:visible')
  const question = app.getByText('已填写的内容还没有提交')
  const answer = async (words: string) => {
    await question.waitFor()
    await app.locator('.uni-modal__btn', { hasText: words }).click()
    await question.waitFor({ state: 'hidden' })
  }
  const shows = (words: string) => app.getByText(words).locator('visible=true').first().waitFor()
  await shows('待付款')
  for (const url of ['/pages/store/index?id=2', '/pages/user/feedback'])
    await app.evaluate(url => new Promise(success => (window as any).demoApp.navigateTo({ url, success })).then(() => {}), url)
  await field.fill('写了很久的话')
  const ways = [
    () => go(page, -1),
    () => page.evaluate(() => { // faster than the app can return
      history.back()
      history.back()
    }),
    () => go(page, -1).then(() => question.waitFor()).then(() => go(page, -1)),
    () => type(goods(1002)),
  ]
  for (const leave of ways) {
    await leave()
    await answer('取消')
    await expect.poll(() => page.url()).toContain('/pages/user/feedback')
    expect(await field.inputValue()).toBe('写了很久的话')
  }

  await type(goods(1002))
  await answer('离开')
  await shows(strawberry)

  // The app has started anew meanwhile
  await go(page, -1)
  await field.fill('写了很久的话')
  await app.locator('.uni-page-head-btn').click()
  await answer('取消')
  await go(page, -1)
  await answer('离开')
  await shows(store)
  expect(page.url()).toContain('/pages/store/index')
})
