import type { Page } from 'playwright-core'
import type { ChatLevers } from '../../demo/areas/chat'
import { expect } from 'vitest'
import { arm, logIn, openApp, test } from './app'
import { goBack, part } from './steps'

const text = (page: Page, words: string | RegExp) => page.getByText(words, { exact: true }).locator('visible=true')

async function pull(page: Page, data: ChatLevers): Promise<{ connections: number }> {
  return (await page.request.post('/demo/chat', { data })).json()
}

const connections = (page: Page) => expect.poll(async () => (await pull(page, {})).connections)

async function write(page: Page, words: string) {
  await page.locator('textarea:visible').fill(words)
  await text(page, '发送').click()
  await expect.poll(() => page.locator('textarea:visible').inputValue()).toBe('')
}

test('counts what is unread, and leads from a message to what it is about', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/tabbar/user')
  const badge = () => expect.poll(async () => Number(await part(page, 'messages').locator('.sar-badge').textContent()))
  const row = (name: string) => part(page, 'row').filter({ hasText: name })
  const unread = (name: string) => expect.poll(() => row(name).locator('[data-test="unread"]').allInnerTexts())
  await badge().toBe(6) // two each of the system, of parcels and of a store
  await connections(page).toBe(1)
  await part(page, 'messages').click()
  await unread('灶边记').toEqual(['2'])
  await goBack(page)
  await pull(page, { say: { storeId: '4', c: '您问的面霜到货了' } }) // no conversation so far
  await badge().toBe(7)

  await part(page, 'messages').click()
  await row('澄肌').click()
  await part(page, 'other').getByText('您问的面霜到货了').waitFor()
  await goBack(page)
  await unread('澄肌').toEqual([])

  await row('系统消息').click()
  await part(page, 'message').first().click()
  await page.waitForURL('**/sys-msg-detail?id=1')
  await text(page, /过期后无法补发/).waitFor()
  await goBack(page)
  await expect.poll(() => part(page, 'unread').count()).toBe(1)
  await part(page, 'message').last().scrollIntoViewIfNeeded()
  await text(page, '欢迎加入').waitFor()
  await goBack(page)
  await unread('系统消息').toEqual(['1'])

  await row('物流消息').click()
  const orderNumber = await part(page, 'message').first().getByText(/^\d{18}$/).textContent()
  await part(page, 'message').first().click()
  await page.waitForURL('**/order/details/index*')
  await page.getByText(orderNumber!).locator('visible=true').waitFor()
  for (const route of ['sys-msg-list*', 'msg/index', 'tabbar/user']) {
    await goBack(page)
    await page.waitForURL(`**/${route}`)
  }
  await badge().toBe(5)
})

test('sends the order that it was opened for, and shrugs off what is broken', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/order/index')
  await part(page, 'order').filter({ hasText: '棉上云间' }).first().click({ position: { x: 180, y: 80 } })
  await text(page, '联系卖家').click()
  await text(page, '发送订单').click()
  await part(page, 'own').filter({ hasText: '我想咨询这笔订单' }).getByText(/^￥[\d.]+$/).waitFor()
  await part(page, 'other').getByText(/看到这笔订单了/).waitFor()

  for (const raw of ['x1not compressed', '00603{"mid":', '00605{"data":[null,7]}', '00603null', '12345{}'])
    await pull(page, { raw })
  await pull(page, { say: { storeId: '3', ct: 100, c: '{"type":"2",' } })
  await pull(page, { say: { storeId: '2', c: '别家店的消息' }, compress: 'zlib' })
  await write(page, '什么时候发货')
  await part(page, 'other').getByText(/当天发出/).waitFor()
  expect(await text(page, '别家店的消息').count()).toBe(0)

  // The messaging server's own login lapses: the shop's stays
  await arm(page, [{ path: 'chat/img', answer: { ok: false, code: 1001 } }])
  await page.click('img[src$="chat_add.png"]')
  const chooser = page.waitForEvent('filechooser')
  await text(page, '相册').click()
  await (await chooser).setFiles('src/static/images/logo.png')
  await text(page, '1 张图片未能发送').waitFor()
  await pull(page, { refuse: 1003, drop: true })
  await text(page, /聊天已断开/).waitFor()
  await write(page, '断开时写的')
  await pull(page, { refuse: false })
  await text(page, /聊天已断开/).click()
  await part(page, 'own').getByText('断开时写的').waitFor()
})

test('what a dead connection took is sent again by the user alone, and stands where it was written', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/public/msg/detail?user=500004&bId=800004')
  await connections(page).toBe(1)
  const everything = () => expect.poll(() => part(page, 'own').locator('.msg-text').allTextContents())
  for (const [die, words, shown] of [['deaf', '没有送到的话', '没有送到的话'], ['hearing', '傻瓜，在吗', '**，在吗']] as const) {
    await pull(page, { die })
    await write(page, words)
    await part(page, 'own').getByText(words).waitFor()
    await pull(page, { drop: true })
    await connections(page).toBe(1)
    await part(page, 'own').getByText(shown).waitFor()
  }
  await part(page, 'other').getByText(/您好/).waitFor()
  await text(page, /^未发送/).waitFor()
  await page.reload()
  await everything().toEqual(['没有送到的话', '**，在吗'])
  await text(page, /^未发送/).click()
  await text(page, '重新发送').click()
  await part(page, 'other').getByText(/请稍等/).waitFor()
  await everything().toEqual(['**，在吗', '没有送到的话'])
})

test('tells what the server refused from what it changed, also when the app was closed meanwhile', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/public/msg/detail?user=500004&bId=800004')
  await connections(page).toBe(1)
  await pull(page, { reject: [16, { code: 99, msg: '太快了' }] })
  await write(page, '你好')
  await text(page, /^未发送/).waitFor()
  await pull(page, { reject: false })
  await write(page, '笨蛋')
  await part(page, 'own').getByText('**').waitFor()
  await pull(page, { die: 'hearing' })
  await write(page, '傻瓜，在吗')
  await write(page, '谢谢')
  await page.reload()
  await part(page, 'own').getByText('**，在吗').waitFor()
  expect(await part(page, 'own').locator('.msg-text').allTextContents()).toEqual(['你好', '**', '**，在吗', '谢谢'])
  expect(await text(page, /^未发送/).count()).toBe(1)
})

test('a chat that opens over a dead connection fills by itself', async ({ page }) => {
  await logIn(page)
  await openApp(page, '/pages/public/msg/index')
  await connections(page).toBe(1)
  await pull(page, { die: 'deaf' })
  await text(page, /灶边记/).click()
  await part(page, 'other').first().waitFor({ timeout: 20_000 })
})

test('a conversation that the server does not know holds up no other, and its text can be removed', async ({ page }) => {
  let sockets = 0
  page.on('websocket', () => sockets++)
  await logIn(page)
  await openApp(page, '/pages/public/msg/detail?user=999999&bId=899999')
  await connections(page).toBe(1)
  await write(page, '有人吗')
  await page.evaluate(() => (window as any).demoApp.navigateTo({ url: '/pages/public/msg/detail?user=500002&bId=800002' }))
  await part(page, 'other').first().waitFor()
  await write(page, '什么时候发货')
  await part(page, 'other').getByText(/当天发出/).waitFor()
  await goBack(page)
  await text(page, /^未发送/).click()
  await text(page, '删除').click()
  await part(page, 'own').waitFor({ state: 'detached' })
  expect(sockets).toBe(1)
})

const waysIn = [
  ['a store', '/pages/store/index?id=2', '联系客服'],
  ['a refund', '/pages/order/refund/details?id=5104', '联系卖家'],
  ['a reservation', '/pages/order/reservation/details?id=8104', '联系卖家'],
]
for (const [name, url, button] of waysIn) {
  test(`reaches the store from ${name}`, async ({ page }) => {
    await logIn(page)
    await openApp(page, url)
    await text(page, button).click()
    await page.waitForURL('**/msg/detail?*sId=*')
    await write(page, '可以开发票吗')
    await part(page, 'other').getByText(/电子发票/).waitFor()
  })
}

test('the next user gets nothing of the last one\'s chat', async ({ page }) => {
  const frames: string[] = []
  page.on('websocket', socket => socket.on('framesent', ({ payload }) => frames.push(String(payload))))
  await page.request.post('/customer/api/register', { data: { userName: '13900139777', password: 'next1234', validCode: '123456' } })
  await logIn(page)
  await openApp(page, '/pages/public/msg/index')
  await text(page, /灶边记/).click()
  await part(page, 'own').waitFor()
  await pull(page, { down: true })
  await text(page, /正在连接/).waitFor()
  await write(page, '只有我能看的话')

  // The login ends while the chat is open, and the login page covers it
  await arm(page, [{ path: 'chat/img', answer: { code: 401 } }])
  await page.click('img[src$="chat_add.png"]')
  const chooser = page.waitForEvent('filechooser')
  await text(page, '相册').click()
  await (await chooser).setFiles('src/static/images/logo.png')
  await page.waitForURL('**/appLogin')
  frames.length = 0
  await page.locator('text=我已阅读并同意').click({ position: { x: 4, y: 4 } })
  for (const [prompt, value] of [['手机号', '13900139777'], ['密码', 'next1234']])
    await page.locator('uni-input:visible', { hasText: prompt }).locator('input').fill(value)
  await page.locator('uni-button:visible', { hasText: '登录' }).click()

  // For another user the app starts anew
  await page.waitForURL('**/tabbar/index')
  await page.evaluate(() => (window as any).demoApp.navigateTo({ url: '/pages/public/msg/index' }))
  await text(page, '欢迎加入').waitFor()
  await expect.poll(() => frames).toContain('00001') // the first heartbeat: all that was held would have gone by now
  expect(frames.filter(frame => frame !== '00001')).toEqual([expect.stringMatching(/^00599/)])
  expect(await page.getByText(/灶边记|生产日期/).count()).toBe(0)
})
