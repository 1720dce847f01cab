import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { accountKinds } from '../../demo/account/kinds'
import { readBooks } from '../money-faults'
import { untilStill } from '../screen'
import { logIn, openApp, test } from './app'
import { goBack, part, text } from './steps'
import { fill, submitWithPassword, typeAmount } from './wallet-steps'

const patient = { timeout: 20_000 }
const tap = (page: Page, label: string) => page.getByText(label, { exact: true }).locator('visible=true').first().click()
const firstOf = (page: Page, name: string) => expect.poll(async () => (await part(page, name).allInnerTexts())[0], patient)
const stack = (page: Page) => page.evaluate((): string[] => (window as any).demoApp.pages().map(({ route }: { route: string }) => route))

/** An account at the head of the user centre. */
const accountTile = (page: Page, name: string) => page.locator('uni-swiper-item > uni-view').filter({ has: page.getByText(name, { exact: true }) })

/** Goes back page by page, so that each shows again as it was left. */
async function backTo(page: Page, route: string) {
  for (let pages = await stack(page); pages.at(-1) !== `pages/${route}`; pages.pop()) {
    await goBack(page)
    await expect.poll(() => stack(page), patient).toEqual(pages.slice(0, -1))
  }
}

/** Swipes the accounts on until one of their pages is in view. */
async function turnTo(page: Page, index: number) {
  const swiper = page.locator('uni-swiper').first()
  const finger = await page.context().newCDPSession(page)
  await untilStill(page)
  await page.locator('uni-toast').waitFor({ state: 'hidden' }) // the mask of a request catches the finger until it has faded
  const { x, y, width } = (await swiper.boundingBox())!
  const offset = async () => ((await swiper.locator('uni-swiper-item').nth(index).boundingBox())!.x - x) / width
  for (let left = Math.round(await offset()); left > 0; left--) {
    for (const [type, share] of [['touchStart', 0.9], ['touchMove', 0.7], ['touchMove', 0.4], ['touchMove', 0.1]] as const)
      await finger.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: x + width * share, y: y + 30 }] })
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    await expect.poll(offset, patient).toBeCloseTo(left - 1)
  }
}

async function openUserCentre(page: Page) {
  await logIn(page)
  await openApp(page, '/pages/tabbar/user')
}

/** From the wallet through its records to the user centre, which counts the frozen 36.80 too. */
async function expectBalance(page: Page, balance: number, newestRecord: string) {
  await firstOf(page, 'figure').toBe(String(balance))
  await firstOf(page, 'record').toContain(newestRecord)
  await tap(page, '资金明细')
  await text(page, '支出').waitFor()
  await firstOf(page, 'record').toContain(newestRecord)
  await backTo(page, 'tabbar/user')
  await accountTile(page, '余额').getByText((balance + 36.8).toFixed(2)).waitFor()
}

test('each account of the user centre opens its page', { timeout: 120_000 }, async ({ page }) => {
  const ownPages: Record<string, string> = { yue: 'user/wallet/index', zeb: 'digitIntegral/index?id=zeb' }
  await openUserCentre(page)
  for (const [index, { name, strategy, money, frozenMoney }] of accountKinds.entries()) {
    await accountTile(page, name).waitFor()
    await turnTo(page, Math.floor(index / 4))
    await accountTile(page, name).click()
    await page.waitForURL(url => url.hash.startsWith(`#/pages/${ownPages[strategy] ?? `user/wallet/currency?id=${strategy}`}`))
    if (strategy === 'zeb') {
      await part(page, 'transaction').first().waitFor()
    }
    else {
      await firstOf(page, 'figure').toBe(String(strategy === 'jifen' ? frozenMoney : money))
      await part(page, 'record').first().waitFor()
    }
    await backTo(page, 'tabbar/user')
  }
})

test('the user centre, the wallet and the records agree after each movement, without a reload', { timeout: 180_000 }, async ({ page }) => {
  await openUserCentre(page)
  await tap(page, '我的钱包')
  await tap(page, '充值')
  await part(page, 'pay-WX').click()
  await typeAmount(page, '88.5')
  await part(page, 'amount').locator('input').blur()
  await part(page, 'submit').click()
  await page.frameLocator('iframe').getByText('确认付款').click()
  await text(page, '充值成功').waitFor()
  await backTo(page, 'user/wallet/index')
  await expectBalance(page, 1369, '+88.5')

  await tap(page, '我的钱包')
  await part(page, 'action').filter({ hasText: '转账' }).click()
  await fill(page, 'recipient', 'ahe@example.com')
  await typeAmount(page, '100', '99.50')
  await submitWithPassword(page)
  await text(page, '转账已成功').waitFor()
  await backTo(page, 'user/wallet/index')
  await expectBalance(page, 1269, '-100')

  await page.evaluate(() => (window as any).demoApp.navigateTo({ url: '/pages/systemPay/goods/previewOrder?type=1&skuId=100101&qty=1&receivingType=2' }))
  await part(page, 'submit').getByText('去支付').waitFor()
  await part(page, 'pay-SYS').click()
  await submitWithPassword(page)
  await text(page, '恭喜您支付成功').waitFor()
  const [price] = (await readBooks(page)).paid.slice(-1)
  const left = Number((1269 - price).toFixed(2))
  await backTo(page, 'tabbar/user')
  await accountTile(page, '余额').getByText((left + 36.8).toFixed(2)).waitFor()
  await tap(page, '我的钱包')
  await expectBalance(page, left, `-${price}`)

  await tap(page, '待收货')
  await part(page, 'order').filter({ hasText: '余额支付' }).locator('[data-test=amount]').click()
  await part(page, 'refund-line').click()
  await part(page, 'type-1').click()
  await part(page, 'choose-reason').click()
  await untilStill(page)
  await part(page, 'reason').getByText('不想要了').click()
  await part(page, 'confirm-reason').click()
  await part(page, 'submit').click()
  await text(page, '订单已申请退款').waitFor()
  const refunded = Number((left + 97).toFixed(2))
  await expect.poll(async () => (await readBooks(page)).balance, patient).toBe(refunded) // the store has decided
  await backTo(page, 'tabbar/user')
  await accountTile(page, '余额').getByText((refunded + 36.8).toFixed(2)).waitFor()
  await tap(page, '我的钱包')
  await expectBalance(page, refunded, '+97')
})

test('a check-in reward shows in the user centre and in the points\' records', async ({ page }) => {
  await openUserCentre(page)
  await accountTile(page, '积分').getByText('4100').waitFor()
  await tap(page, '每日签到')
  await part(page, 'check-in').click()
  await part(page, 'reward').waitFor()
  await backTo(page, 'tabbar/user')
  await accountTile(page, '积分').getByText('4130').click()
  await firstOf(page, 'figure').toBe('510') // 480 before
  await firstOf(page, 'record').toMatch(/连续签到 3 天.*\+20/s)
})

test('a guest who asks for the wallet, by a tap or by its URL, gets one login page', async ({ page }) => {
  const login = 'pages/public/account/appLogin'
  await openApp(page, '/pages/tabbar/user')
  await text(page, '我的钱包').dblclick()
  await text(page, '我已阅读并同意').waitFor()
  expect(await stack(page)).toEqual(['pages/tabbar/user', login])

  for (const route of ['index', 'details?id=yue&isFrozen=0', 'transfer?id=yue', 'extract/index']) {
    await page.goto('about:blank')
    await openApp(page, `/pages/user/wallet/${route}`)
    await text(page, '我已阅读并同意').waitFor()
    expect(await stack(page), route).toEqual(['pages/splash', login])
  }
})
