import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { arm, hold, logIn, openApp, test } from './app'
import { button, confirmDialog, goBack, part, text } from './steps'
import { fill, pickFirst, submitWithPassword, typeAmount } from './wallet-steps'

const textsOf = (page: Page, name: string) => expect.poll(() => part(page, name).allInnerTexts(), { timeout: 10_000 })

async function open(page: Page, route: string) {
  await logIn(page)
  await openApp(page, `/pages/${route}`)
}

test('a transfer is refused, mended and sent; the wallet and its records agree', async ({ page }) => {
  await open(page, 'tabbar/user')
  await text(page, '我的钱包').click()
  await textsOf(page, 'figure').toEqual(['1280.5', '36.8'])
  await textsOf(page, 'action').toEqual(['充值', '提现', '转账', '转换'])
  await arm(page, [{ path: 'transfer/rule', answer: { code: 500, msg: '规则读取失败' }, times: 1 }])
  await part(page, 'action').nth(2).click()
  await part(page, 'terms').waitFor()
  await textsOf(page, 'arrival').toEqual(['--'])
  await part(page, 'terms').getByText('规则读取失败').click()
  await text(page, '0.5%').waitFor()

  await fill(page, 'recipient', 'ahe@example.com')
  await typeAmount(page, '0')
  await part(page, 'submit').click()
  await text(page, '请输入转账额度').waitFor()
  await typeAmount(page, '80.3', '79.90')
  await submitWithPassword(page, '000000')
  await text(page, '支付密码错误').waitFor()
  await button(page, '重新支付').click()
  await submitWithPassword(page)
  await text(page, '阿禾').waitFor()
  await button(page, '返回').click()

  await textsOf(page, 'figure').toEqual(['1200.2', '36.8'])
  await textsOf(page, 'record').toSatisfy((rows: string[]) => rows[0].includes('-80.3') && rows.filter(row => row.includes('-80.3')).length === 1)
  await part(page, 'eye').click()
  await textsOf(page, 'figure').toEqual(['******', '******'])

  const asked = page.waitForRequest(/account\/records.*isout=0&beginTime=\d{4}-\d\d-01&endTime=/)
  await text(page, '资金明细').click()
  await text(page, '支出').click()
  await asked
})

test('a category holds for every tab of the records, and points list their frozen ones', async ({ page }) => {
  await open(page, 'user/wallet/details?id=yue&type=N&isFrozen=0')
  await text(page, '签到奖励').waitFor()
  await text(page, '支出').click()
  await part(page, 'filter').click()
  await part(page, 'category').filter({ hasText: '转账' }).click()
  const amountsIn = (tab: number) => expect.poll(async () => (await page.locator('uni-swiper-item').nth(tab).locator('[data-test=record]').allInnerTexts()).map(row => row.split('\n').pop()), { timeout: 10_000 })
  await amountsIn(2).toEqual(['-88'])
  await amountsIn(0).toSatisfy((amounts: string[]) => amounts.slice(0, 2).join() === '-88,+66')

  await openApp(page, '/pages/user/wallet/currency?id=jifen')
  await textsOf(page, 'figure').toEqual(['480'])
  await text(page, '查看全部').click()
  await text(page, '积分明细').waitFor()
  await text(page, '购物赠送积分').waitFor()
})

test('cards are bound with and without signing, and removed', async ({ page }) => {
  const input = (index: number) => page.locator('input:visible').nth(index)
  async function fillCard(number: string) {
    await button(page, '绑定新银行卡').click()
    for (const [index, value] of ['林小满', '440305199605200020', number, '13800138000'].entries())
      await input(index).fill(value)
    await pickFirst(page, '请选择开户行')
    await pickFirst(page, '请选择银行卡类型')
  }
  await open(page, 'user/bankCard/index')
  await fillCard('6222000000000005555')
  await text(page, '获取验证码').click()
  await text(page, '秒重新获取').waitFor()
  await input(4).fill('123456')
  await input(2).fill('6222000000000006666')
  await page.getByText('获取验证码', { exact: true }).waitFor()
  await button(page, '立即绑定').click()
  await text(page, '请先获取验证码').waitFor()
  await page.getByText('获取验证码', { exact: true }).click()
  await text(page, '秒重新获取').waitFor()
  await button(page, '立即绑定').click()
  await text(page, '**** 6666').waitFor()

  await page.request.post('/system/api/demo/ocr/switch', { headers: { authorization: await page.evaluate(() => localStorage.token) } })
  await fillCard('6222000000000007777')
  expect(await page.locator('input:visible').count()).toBe(4)
  await button(page, '立即绑定').click()
  await text(page, '**** 7777').waitFor()

  await part(page, 'more').first().click()
  await text(page, '解除绑定').click()
  await confirmDialog(page)
  await textsOf(page, 'bank-card').toEqual([expect.stringContaining('6666'), expect.stringContaining('7777')])
})

test('a withdrawal waits for identity verification, and closed withdrawals have no button', async ({ page }) => {
  await logIn(page)
  const unverified = { path: 'customer/api/info', answer: { code: 200, userId: '10001', isPayword: true, isAuth: 1 } }
  await arm(page, [unverified, { path: 'api/cash/setting', answer: { code: 200, data: { isopen: 1 } } }])
  await openApp(page, '/pages/user/wallet/index')
  await text(page, '签到奖励').waitFor()
  await textsOf(page, 'action').toEqual(['充值', '转账', '转换'])
  await arm(page, [unverified])
  await openApp(page, '/pages/user/wallet/extract/index')
  await text(page, '0.6%').waitFor()
  await part(page, 'submit').click()
  await text(page, '您还未实名认证').waitFor()

  await arm(page, []) // the review has passed
  await confirmDialog(page)
  await text(page, '实名认证成功').waitFor()
  await goBack(page)
  await typeAmount(page, '50')
  await part(page, 'card').click()
  await part(page, 'bank-card').click()
  await text(page, '青禾银行(1234)').waitFor()
  await submitWithPassword(page)
  await text(page, '提现申请正在处理中').waitFor()
})

test('a bank card that was deleted is no longer the one to withdraw to, and the amount stays', async ({ page }) => {
  await open(page, 'user/wallet/extract/index')
  await typeAmount(page, '50')
  await part(page, 'card').click()
  await part(page, 'bank-card').click()
  await text(page, '青禾银行(1234)').click()
  await part(page, 'more').click()
  await text(page, '解除绑定').click()
  await confirmDialog(page)
  await text(page, '您当前还未绑定银行卡').waitFor()
  await goBack(page)
  await part(page, 'card').getByText('请选择银行卡').waitFor()
  expect(await part(page, 'amount').locator('input').inputValue()).toBe('50')
})

test('the user centre leads to ZEB, which is not extracted at an unknown price, and on to the chain', async ({ page }) => {
  await logIn(page)
  await arm(page, [{ path: 'flame/price', answer: { code: 200, data: null } }])
  await openApp(page, '/pages/tabbar/user')
  await text(page, '我的ZEB').click()
  await text(page, '提取至可用').click()
  await text(page, '小火苗是完成每日任务').waitFor()
  await part(page, 'submit').click()
  await text(page, '暂时无法获取价格').waitFor()
  await button(page, '返回').click()

  await text(page, '兑换Lumo券').click()
  await textsOf(page, 'point').toHaveLength(10)
  await text(page, '订单交易明细(5)').waitFor()
  await part(page, 'transaction').first().click()
  await text(page, '发起地址').waitFor()

  await openApp(page, '/pages/digitIntegral/index?account=zeb')
  await text(page, '192.0.2.11').click()
  await textsOf(page, 'node').toHaveLength(6)
})

test('the pension\'s place is saved for a man, and saved again with its region while the map service is down', async ({ page }) => {
  await page.route(/demo\/maps/, route => route.abort())
  await open(page, 'pension/index')
  await text(page, '去完善').click()
  for (const [index, value] of ['林小满', '440305199605200020', '13800138000', '科苑路 8 号'].entries())
    await page.locator('input:visible').nth(index).fill(value)
  await pickFirst(page, '请选择性别')
  await part(page, 'region').click()
  for (const name of ['广东省', '深圳市', '南山区', '粤海街道'])
    await text(page, name).click()

  async function save() {
    await part(page, 'consent').click()
    const sent = page.waitForRequest(/place\/(?:add|update)/)
    await button(page, '立即保存').click()
    return Object.fromEntries(new URLSearchParams((await sent).postData()!))
  }
  const first = await save()
  expect(first).toMatchObject({ userSex: '0', townId: expect.stringMatching(/^[1-9]/) })
  await text(page, '已完善').click()
  expect(await save()).toEqual({ ...first, id: '1' })
})

test('a late response of the former tab shows no expired coupon as usable', async ({ page }) => {
  await open(page, 'user/coupon/index')
  await textsOf(page, 'coupon').toHaveLength(4)
  const answer = await hold(page, /coupon\/list\?useStatus=2/)
  await text(page, '已过期').click()
  await text(page, '待使用').click()
  await textsOf(page, 'coupon').toHaveLength(2)
  await answer()
  await textsOf(page, 'coupon').toEqual([expect.stringContaining('去使用'), expect.stringContaining('最高优惠')])
})
