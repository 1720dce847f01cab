import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { readPicture } from '../read-picture'
import { newScreen } from '../screen'
import { arm, test as base, hold, logIn, openApp } from './app'
import { button, openLoggedIn, part, text } from './steps'

/** `friend` is somebody else, with another phone. */
const test = base.extend<{ friend: Page }>({
  friend: async ({ page: _ }, use) => {
    const screen = await newScreen()
    await use(await screen.newPage())
    await screen.close()
  },
})

const field = (page: Page, placeholder: string) => page.locator('uni-input:visible', { hasText: placeholder }).locator('input').last()

/** The query of the next request to a path. */
async function asked(page: Page, path: string, act: () => Promise<unknown>) {
  const [request] = await Promise.all([page.waitForRequest(request => request.url().includes(path)), act()])
  return Object.fromEntries(new URL(request.url()).searchParams)
}

const readPoster = async (page: Page) => readPicture(page, (await part(page, 'poster').locator('img').getAttribute('src'))!)

async function pay(page: Page) {
  await button(page, '去支付').waitFor()
  if (await part(page, 'pay-SYS').getAttribute('aria-checked') !== 'true')
    await part(page, 'pay-SYS').click()
  await button(page, '去支付').click()
  await page.locator('.sar-keyboard').waitFor()
  await page.keyboard.type('123456')
}

const today = () => new Date().toLocaleDateString('sv-SE')

test('whoever scans the invitation and registers is a fan, found by period and name', async ({ page, friend }) => {
  await openLoggedIn(page, '/pages/invite/index')
  const code = (await part(page, 'invite-code').textContent())!.trim()
  await button(page, '分享邀请好友').click()
  const { link, ...poster } = await readPoster(page)
  expect(poster).toEqual({ width: 750, height: 1448, isFilled: true })

  await friend.goto(link)
  await field(friend, '您的手机号').fill('13755550077')
  expect(await friend.locator('uni-input', { hasText: '邀请码' }).locator('input').inputValue()).toBe(code)
  for (const [placeholder, value] of [['验证码', '123456'], ['6-12位', 'secret99'], ['请输入密码', 'secret99']])
    await field(friend, placeholder).fill(value)
  await text(friend, '我已阅读并同意').click({ position: { x: 4, y: 4 } })
  await button(friend, '注册并登录').click()
  await friend.waitForURL('**/tabbar/index')

  await openApp(page, '/pages/invite/newTeamList')
  await text(page, '共 25 个粉丝').waitFor()
  await part(page, 'period').click()
  await part(page, 'nickname').locator('input').fill('0077')
  await part(page, 'preset').first().click()
  expect(await asked(page, 'fans/list', () => button(page, '确定').click())).toMatchObject({ 'userNickname': '0077', 'params[beginTime]': today(), 'params[endTime]': today() })
  await text(page, '共 1 个粉丝').waitFor()
  expect(await part(page, 'member').textContent()).toContain('用户0077（***0077）')
  await part(page, 'period').click()
  expect(Object.keys(await asked(page, 'fans/list', () => button(page, '重置').click()))).toEqual(['pageNum', 'pageSize'])
})

test('the filters of team orders, rewards and stores reach the server', async ({ page }) => {
  await openLoggedIn(page, '/pages/teamOrder/index')
  await part(page, 'team-order').first().waitFor()
  expect(await asked(page, 'log/list', () => page.locator('.sar-tabs').getByText('待分佣').click())).toMatchObject({ state: '0' })
  await part(page, 'calendar').click()
  await part(page, 'previous-month').click()
  const start = (await page.locator('[data-test$="-28"]').getAttribute('data-test'))!
  await part(page, start).click()
  await part(page, 'next-month').click()
  await part(page, today()).click()
  expect(await asked(page, 'log/list', () => button(page, '确认').click())).toMatchObject({ 'state': '0', 'params[beginTime]': start, 'params[endTime]': today() })
  await part(page, 'team-order').first().click()
  await text(page, '推荐人信息').waitFor()

  await openApp(page, '/pages/invite/newTeamMoney')
  await part(page, 'period').click()
  await text(page, '近三个月').click()
  expect(await asked(page, 'invite/rewards', () => button(page, '确定').click())).toMatchObject({ 'params[endTime]': today() })

  await openApp(page, '/pages/store/associatedStores?type=TEAM')
  await part(page, 'store').first().waitFor()
  await part(page, 'keyword').locator('input').fill('禾野')
  expect(await asked(page, 'related/list', () => part(page, 'search').click())).toMatchObject({ type: 'TEAM', name: '禾野' })
  await part(page, 'period').click()
  await part(page, 'to').click()
  await page.locator('.sar-popup', { has: page.locator('.sar-picker') }).locator('uni-button:visible', { hasText: '确认' }).click()
  expect(await asked(page, 'related/list', () => part(page, 'confirm-range').click())).toEqual({ pageNum: '1', pageSize: '20', type: 'TEAM', name: '禾野', endDate: today() })
  await text(page, '个人店铺').click()
  await expect.poll(() => part(page, 'store').allTextContents()).toEqual([expect.stringContaining('禾野小集')])
})

test('a coupon\'s link carries it into a friend\'s checkout', async ({ page, friend }) => {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await openLoggedIn(page, '/pages/advanceShare/index')
  await text(page, '商品券码').click()
  await part(page, 'code-row').first().getByText('苹果').waitFor()
  // The search comes back only after the coupon has been chosen, and must leave its code alone
  const finishSearch = await hold(page, /proList\?proName=./)
  await part(page, 'keyword').locator('input').fill('苹果')
  await text(page, '生成券码和链接').click()
  await part(page, 'coupon').getByText('选择').click()
  await part(page, 'code').waitFor()
  await finishSearch()
  await part(page, 'code-row').filter({ hasText: '草莓' }).waitFor({ state: 'detached' })
  await text(page, '复制券码链接').click()
  await part(page, 'own-text').locator('input').fill('A&B 送你')
  await button(page, '复制').click()
  await text(page, '复制成功').waitFor()

  await logIn(friend)
  await friend.goto(await page.evaluate(() => navigator.clipboard.readText()))
  await text(friend, '立即购买').click()
  await part(friend, 'confirm').click()
  await expect.poll(() => part(friend, 'to-pay').textContent(), { timeout: 10_000 }).toBe('￥29.41') // 28.41, the courier's 6, and 5 off
  await pay(friend)
  await text(friend, '恭喜您支付成功').waitFor()

  await button(page, '邀请明细').click()
  expect(await part(page, 'share-record').first().textContent()).toMatch(/已使用.*同类好物推荐券.*领取用户/s)
})

test('a group goes from the list through a friend\'s joining to its completion', async ({ page, friend }) => {
  await logIn(friend)
  await openLoggedIn(page, '/pages/spellGroup/index')
  await part(page, 'group-goods').filter({ hasText: '2 人团' }).first().click()
  await part(page, 'buy-together').click()
  await part(page, 'confirm').click()
  await pay(page)
  await button(page, '邀请好友拼团').click()

  await friend.goto((await readPoster(page)).link)
  await part(friend, 'member').waitFor()
  await button(friend, '立即参团').click()
  await pay(friend)
  await text(friend, '恭喜你！拼团成功').waitFor()
  await part(page, 'close').click()
  await button(page, '返回首页').click()
  await page.waitForURL('**/tabbar/index')
})

test('a group is no longer asked for once its page is left', async ({ page }) => {
  let requests = 0
  page.on('request', request => request.url().includes('group/info') && requests++)
  await page.clock.install()
  await openLoggedIn(page, '/pages/spellGroup/invitation/index?paycode=PAYFRIEND2026')
  await part(page, 'headline').waitFor()
  await asked(page, 'group/info', () => page.clock.runFor(5000))
  await button(page, '立即参团').click()
  await button(page, '去支付').waitFor()
  const before = requests
  await page.clock.runFor(20_000)
  await page.evaluate(() => fetch('/index.html')) // whatever the timers have sent was seen before this
  expect(requests).toBe(before)
})

test('a group that has failed says so, and leads home', async ({ page }) => {
  await logIn(page)
  await arm(page, [{ path: 'group/info', answer: { code: 200, data: { state: 2, groupNum: 5, nowNum: 3, headUrls: null } } }])
  await openApp(page, '/pages/spellGroup/pay-success/index?paycode=1')
  await text(page, '拼团失败').waitFor()
  await page.waitForURL('**/tabbar/index')
})

test('checks in once, and the points show it', async ({ page }) => {
  await openLoggedIn(page, '/pages/checkIn/index')
  await part(page, 'check-in').click()
  expect((await part(page, 'reward').textContent())!.replace(/\s/g, '')).toContain('签到奖励:10积分连续签到奖励:20积分')
  await button(page, '确认').click()
  await button(page, '今日已签到').waitFor()
  await expect.poll(() => part(page, 'done-day').count()).toBe(3)
  await openApp(page, '/pages/tabbar/user')
  await text(page, '4130').waitFor() // 4100 before
})
