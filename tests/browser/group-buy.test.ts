import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { readBooks } from '../money-faults'
import { arm, logIn, openApp, test } from './app'
import { button, part } from './steps'

const blueberries = '1003'
const alone = '39.80'
const together = '32.80'

const toPay = (page: Page) => part(page, 'to-pay').textContent()

async function openGoods(page: Page) {
  await logIn(page)
  await openApp(page, `/pages/classify/goods/info/index?id=${blueberries}`)
  await part(page, 'open-group').first().waitFor()
}

async function confirm(page: Page) {
  await part(page, 'confirm').click()
  await button(page, '去支付').waitFor()
}

async function pay(page: Page) {
  if (await part(page, 'pay-SYS').getAttribute('aria-checked') !== 'true')
    await part(page, 'pay-SYS').click()
  await button(page, '去支付').click()
  await page.locator('.sar-keyboard').waitFor()
  await page.keyboard.type('123456')
}

/** Groups that wait for members, by their code. */
async function groupsOf(page: Page): Promise<Record<string, number>> {
  const { rows } = await (await page.request.get(`/customer/api/activity/group/teams?commodityId=${blueberries}`)).json()
  return Object.fromEntries(rows.map(({ groupCode, nowNum }: { groupCode: string, nowNum: number }) => [groupCode, nowNum]))
}

test('opens a group of their own', async ({ page }) => {
  await openGoods(page)
  const before = await groupsOf(page)
  await part(page, 'buy-together').click()
  await confirm(page)
  expect(await part(page, 'group').count()).toBe(0)
  expect(await toPay(page)).toBe(`￥${together}`)
  await part(page, 'remark').locator('input').fill('A&B=50%')
  await pay(page)
  await page.getByText('邀请好友参与拼团').waitFor()
  const opened = Object.entries(await groupsOf(page)).filter(([code]) => !(code in before))
  expect(opened).toEqual([[expect.any(String), 1]])
  expect((await readBooks(page)).orders[0].money).toBe(Number(together))
})

test('joins others who wait; a group that has filled up says so, and takes no money', async ({ page }) => {
  await openGoods(page)
  const [[code, members]] = Object.entries(await groupsOf(page))
  const { balance } = await readBooks(page)
  await part(page, 'open-group').first().getByText('去参团').click()
  await confirm(page)
  expect(await part(page, 'member').count()).toBe(members)
  expect(await part(page, 'group').textContent()).toBe(`还差${3 - members}人成团，支付成功后即可拼团成功`)

  await arm(page, [{ path: 'group/create$', answer: { code: 500, msg: '该团已结束' }, times: 1 }])
  await pay(page)
  await page.getByText('该团已结束').waitFor()
  expect(await readBooks(page)).toMatchObject({ balance })
  await button(page, '去支付').waitFor()

  await pay(page)
  await page.getByText('邀请好友参与拼团').waitFor()
  expect((await groupsOf(page))[code]).toBe(members + 1)
  expect((await readBooks(page)).balance).toBeCloseTo(balance - Number(together), 9)
})

test('buys alone at the usual price', async ({ page }) => {
  await openGoods(page)
  await part(page, 'buy-alone').click()
  await confirm(page)
  expect(await toPay(page)).toBe(`￥${alone}`)
})
