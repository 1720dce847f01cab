/*
 * Walks through the pages a user keeps for himself: identity check, collections, footprints and
 * feedback. Shared helpers answer the app's dialogs and hand over a small picture; the tests then
 * compare what the page lists with what it listed before the action. The identity test needs an
 * account that is not verified yet and makes its own, while the others use the ready login.
 */
import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { arm, logIn, openApp, test } from './app'
import { goBack } from './steps'

/**
 * The picture is built in memory, so uploads need no file on disk. The same one serves both sides
 * of the card and the feedback.
 */
const photo = { name: 'card.svg', mimeType: 'image/svg+xml', buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 5"><path d="M0 0h8v5H0z" fill="#9bd"/></svg>') }

/**
 * The match must be exact, because 同意 is also contained in 不同意 and a loose search would find both
 * buttons.
 */
const reply = (page: Page, text: string) => page.locator('uni-modal').getByText(text, { exact: true }).click()

/**
 * Starts to wait for the file chooser before the click, since the event is not kept for
 * latecomers. Pass an answer when the click brings up a question first; the chooser then opens
 * after the reply.
 */
async function choosePhoto(page: Page, box: Locator, answer?: string) {
  const choosing = page.waitForEvent('filechooser')
  await box.click()
  if (answer)
    await reply(page, answer)
  await (await choosing).setFiles(photo)
}

/** The demo's own shopper is verified already. */
async function logInAsNewcomer(page: Page) {
  // One object goes to both registration and login, which is why it carries the user name in two
  // spellings.
  const account = { userName: '13711110106', username: '13711110106', password: 'secret123', validCode: '123456' }
  await page.request.post('/customer/api/register', { data: account })
  const { data } = await (await page.request.post('/auth/api/customer/login', { data: account })).json()
  // Init scripts run before the page's own on each load, so the app finds the token at its start
  // and again after the reloads below.
  await page.addInitScript(token => localStorage.setItem('token', token), data.access_token)
}

test('is rejected, tries again and is verified; the number is shown, logged and stored nowhere', { timeout: 120_000 }, async ({ page }) => {
  const number = '430104199605200028'
  const traces: string[] = []
  // Listening begins before the login, so that addresses and console lines of the whole run are
  // searched for the number at the end.
  page.on('request', request => traces.push(request.url())).on('console', message => traces.push(message.text()))
  const field = (name: string) => page.locator(`[data-test=${name}] input`)
  const sides = page.locator('[data-test=card-side]')

  // Expects the other side of the card to be uploaded already. The number is not typed: it has to
  // appear in its field once this side has been read.
  async function apply(name: string, decision: string) {
    await choosePhoto(page, sides.first())
    await expect.poll(() => field('idcard').inputValue()).toBe(number)
    await field('realName').fill(name)
    await field('linkPhone').fill('13711110106')
    await page.waitForSelector('[data-test="public.手机号"] >> text=13711110106')
    await page.click('text=提交信息')
    await page.waitForSelector('text=请耐心等候')
    // The decision falls some time after the application, so the page is reloaded about once a
    // second until it shows, for 30 seconds at most.
    await expect.poll(async () => {
      await page.reload()
      return page.locator('uni-page-body .text-40rpx').textContent()
    }, { timeout: 30_000, interval: 1000 }).toContain(decision)
  }

  await logInAsNewcomer(page)
  await openApp(page, '/pages/public/realName/index')
  await field('idcard').focus()
  // Refusing leaves the question open: it comes back with the first picture, where it is accepted.
  await reply(page, '不同意')
  await choosePhoto(page, sides.last(), '同意')
  await sides.last().locator('uni-image').waitFor()
  // A picture belongs to the side that was clicked, and the other one stays empty.
  expect(await sides.first().locator('uni-image').count()).toBe(0)
  await apply('林大满', '认证失败')
  await page.waitForSelector('text=与证件照片不一致')

  await page.click('text=重新认证')
  // A new attempt starts without the former number and asks for consent again, hence the answer
  // passed below.
  expect(await field('idcard').inputValue()).toBe('')
  await choosePhoto(page, sides.last(), '同意')
  await sides.last().locator('uni-image').waitFor()
  await apply('林小满', '实名认证成功')
  await page.waitForSelector('text=4301******0028')
  await page.waitForSelector('text=林*满')

  // Some stored values are JSON inside JSON, with escaped quotes. Without the backslashes one
  // plain search covers both levels.
  const stored = () => page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }).replaceAll('\\', ''))
  await expect.poll(stored).toContain('"isAuth":2')
  // The poll above makes sure that the verified state has been stored before the storage is
  // searched. The page shows 4301******0028, the first and last four digits, so the full number
  // should turn up nowhere.
  expect([...traces, await stored(), await page.content()].join()).not.toContain(number)
})

test('deletes collections pane by pane', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/user/collect/index')
  const [goods, stores] = ['goods', 'store'].map(kind => page.locator(`[data-test=${kind}]`))
  const remove = page.locator('[data-test=delete]')
  await page.click('[data-test=edit]')
  for (const row of [0, 2])
    await goods.nth(row).locator('[data-test=tick]').click()
  // Read before the delete: with rows 0 and 2 ticked, names 1 and 3 must remain, in that order.
  const names = await goods.allTextContents()
  expect(await remove.textContent()).toContain('删除(2)')
  await remove.click()
  await reply(page, '确认')
  await expect.poll(() => goods.allTextContents()).toEqual([names[1], names[3]])

  // Everything is ticked among the goods before the pane changes. The count of 1 for the stores
  // shows that those ticks do not carry over.
  await page.click('text=全选')
  await page.getByText('店铺', { exact: true }).click()
  await stores.first().locator('[data-test=tick]').click()
  expect(await remove.textContent()).toContain('删除(1)')
  await remove.click()
  await reply(page, '确认')
  await expect.poll(() => stores.count()).toBe(2)
  await stores.last().getByText('进店').click()
  await page.waitForURL('**/nearby/store/info?id=21')
})

test('footprints stay whole through a delete and a visit, and can be cleared', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/user/footmark')
  const rows = page.locator('[data-test=goods]:visible')
  const deleted = await rows.first().textContent()
  await rows.first().locator('[data-test=delete]').click()
  await reply(page, '确认')
  await expect.poll(() => rows.allTextContents()).not.toContain(deleted)

  // The second row is taken, because a visit moves a footprint to the top and the first row could
  // not show that.
  const visited = await rows.nth(1).textContent()
  await rows.nth(1).click()
  await page.waitForSelector('text=进店逛逛')
  await goBack(page)
  await expect.poll(() => rows.first().textContent()).toBe(visited)
  // More rows load on reaching the end, so scrolling is repeated until the closing line appears.
  await expect.poll(async () => {
    await page.evaluate(() => scrollTo(0, document.body.scrollHeight))
    return page.getByText('都被你看光啦').count()
  }).toBe(1)
  const all = await rows.allTextContents()
  // The set drops duplicates: 13 rows but fewer distinct ones would mean that a row was loaded
  // twice after the list had shifted.
  expect([all.length, new Set(all).size]).toEqual([13, 13])

  await page.click('text=清空足迹')
  await reply(page, '确认')
  await page.waitForSelector('text=暂无记录')
  expect(await page.getByText('清空足迹').count()).toBe(0)
})

test('feedback survives a refusal, and goes out with its picture', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/user')
  await page.click('text=意见反馈')
  await page.fill('textarea', '希望能按月份查订单')
  await choosePhoto(page, page.locator('[data-test=add-picture]'))
  await page.waitForSelector('[data-test=picture]')
  // The refusal holds for one request. The second press of the button sends the same text and
  // picture without entering them again.
  await arm(page, [{ path: 'opinion', answer: { code: 500, msg: '请稍后再试' }, times: 1 }])
  await page.click('uni-button:visible')
  await page.waitForSelector('text=请稍后再试')

  const sent = page.waitForRequest(/opinion/)
  await page.click('uni-button:visible')
  expect(Object.fromEntries(new URLSearchParams((await sent).postData()!))).toEqual({ content: '希望能按月份查订单', urls: expect.stringMatching(/^\/demo\/uploads\//) })
  await page.waitForURL('**/tabbar/user')
})
