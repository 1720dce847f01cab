/*
 * Drives the chat page and the message centre while the demo server is steered from outside. The
 * tests pull levers to make a store speak, cut the connection or pile up old messages, then read
 * from the screen, the storage and the noted sounds what the app made of it. Levers go out under
 * the phone's own token, so a phone has to be logged in before one is pulled.
 */
import type { Locator, Page } from 'playwright-core'
import type { ChatLevers } from '../../demo/areas/chat'
import type { startPhone } from './phone'
import { expect, inject } from 'vitest'
import { album, pickFirst } from './album'
import { test } from './phone'

type Phone = Awaited<ReturnType<typeof startPhone>>

const chatPage = 'pages/public/msg/detail'

/**
 * Posts the levers under the token in the phone's storage and gives back the server's answer. With
 * no levers set it serves as a plain question about the number of connections.
 */
async function pull(phone: Phone, levers: ChatLevers): Promise<{ connections: number }> {
  const headers = { authorization: phone.storage.get('token')! }
  return (await fetch(`${inject('origin')}/demo/chat`, { method: 'POST', headers, body: JSON.stringify(levers) })).json()
}

/**
 * Waits for exactly one connection, so a second one left open would fail here as well. Tests that
 * cut the line or speak to the phone wait for this first, as there would be nothing to cut or to
 * hear with before.
 */
const connected = (phone: Phone) => expect.poll(async () => (await pull(phone, {})).connections).toBe(1)

/**
 * The promise settles on complete, which uni calls after a failure too, so it is the wait for the
 * screen that proves the page opened. That wait takes the path without its query.
 */
async function open(phone: Phone, url: string) {
  await phone.run(`new Promise(complete => uni.navigateTo({ url: '/${url}', complete }))`)
  return phone.screen(url.split('?')[0])
}

/**
 * Matches the whole text of an element and passes over hidden ones. For a regular expression
 * Playwright ignores exact, so patterns may match a part.
 */
const text = (page: Page | Locator, words: string | RegExp) => page.getByText(words, { exact: true }).locator('visible=true')
const icon = (page: Page, name: string) => page.locator(`img[src$="msg/${name}.png"]`)

/**
 * Returns only once the chat_add icon is back, so that two calls in a row do not type into a field
 * that is still being sent.
 */
async function write(chat: Page, words: string) {
  await chat.locator('textarea').fill(words)
  await text(chat, '发送').click()
  await icon(chat, 'chat_add').waitFor()
}

test('asks a store about goods, with text, emoji, pictures and cards', async ({ start }) => {
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><circle cx="20" cy="15" r="12"/></svg>'
  const phone = await start({ loggedIn: true, plus: album({ 'first.svg': svg, 'notes.txt': 'no picture', 'last.svg': svg }) })
  await phone.screen('pages/tabbar/index')
  await pull(phone, { compress: 'gzip' })
  const goods = await open(phone, 'pages/classify/goods/info/index?id=2001')
  await text(goods, '客服').click()

  const chat = await phone.screen(chatPage)
  await text(chat, /生产日期是什么时候/).waitFor()
  await text(chat, '发送商品').click()
  await text(chat, /这款现在有货/).waitFor()

  // The angle brackets have to come back as typed, neither taken for markup nor shown as escapes.
  await chat.locator('textarea').fill('价格<100 还是 >200')
  await text(chat, '发送').waitFor()
  await icon(chat, 'emoji').click()
  await text(chat, '😍').click()
  await expect.poll(() => chat.locator('textarea').inputValue()).toContain('😍')
  await chat.locator('textarea').press('Enter')
  await chat.locator('span', { hasText: '价格<100 还是 >200😍' }).waitFor()

  await icon(chat, 'chat_add').click()
  await text(chat, '相册').click()
  await pickFirst(phone)
  // An uploaded file's address ends in a dash and the original name, so the part after the last
  // dash is first.svg or last.svg. The order is compared too, and notes.txt has to be missing: it
  // is the one that the toast counts.
  const pictures = () => chat.locator('img[src*="uploads"]').evaluateAll(all => all.map(({ src }: any) => src.split('-').pop()))
  await expect.poll(pictures).toEqual(['first.svg', 'last.svg'])
  await expect.poll(() => phone.toasts).toContain('1 张图片未能发送')

  await text(chat, '商品').click()
  await text(chat, '已购买').click()
  await text(chat, '发送').nth(1).waitFor()
  phone.back() // closes the picker, and leaves the chat
  await text(chat, '已购买').waitFor({ state: 'detached' })
  await text(chat, '订单').click()
  await text(chat, '发送').first().click()
  await text(chat, /看到这笔订单了/).waitFor()
  await text(chat, '我想咨询这笔订单').click()
  await text(await phone.screen('pages/systemPay/order/details/index'), /广式月饼/).waitFor()
  // The store's answers came in while their chat was open, and such messages do not ring.
  expect(phone.sounds).toEqual([])
})

test('rings and counts, and outlives two drops', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  await connected(phone)
  const centre = await open(phone, 'pages/public/msg/index')
  const row = centre.locator('[data-test="row"]', { hasText: '灶边记' })
  await text(row, '2').waitFor()
  await pull(phone, { say: { storeId: '2', c: '还在吗' } })
  await text(row, '3').waitFor()
  expect(phone.sounds).toEqual([expect.stringContaining('static/newMsg.mp3')])

  await row.click()
  const chat = await phone.screen(chatPage)
  // Picks out the numbered lines of both sides and leaves out other messages, such as replies.
  // They come in page order, so comparing the lists shows loss, repetition and wrong order alike.
  const said = () => chat.locator('span', { hasText: /^[我店]\d/ }).allTextContents()
  const expected: string[] = []
  for (const round of [1, 2]) {
    await write(chat, `我${round}之前`)
    await expect.poll(said).toContain(`我${round}之前`)
    await pull(phone, { down: true })
    await text(chat, /正在连接/).waitFor()
    // The store speaks while the phone is cut off, and then the user writes twice. After the
    // reconnection the missed message has to stand before the two that waited on the phone: 店1,
    // 我1期间甲, 我1期间乙.
    await pull(phone, { say: { storeId: '2', c: `店${round}` } })
    await write(chat, `我${round}期间甲`)
    await write(chat, `我${round}期间乙`)
    await pull(phone, { down: false })
    await text(chat, /正在连接/).waitFor({ state: 'detached' })
    await write(chat, `我${round}之后`)
    // The list grows over both rounds. At the end of the second it holds ten lines, so a message
    // of the first round that was sent or fetched again would show.
    expected.push(`我${round}之前`, `店${round}`, `我${round}期间甲`, `我${round}期间乙`, `我${round}之后`)
    await expect.poll(said).toEqual(expected)
  }

  // Left, the chat counts again, from nothing
  await expect.poll(() => chat.locator('span', { hasText: /./ }).last().textContent()).toMatch(/请稍等/)
  // The chat is left only when the store's reply stands last. A reply that came in afterwards
  // would count as unread, and the row would not show 1 after the next message.
  phone.back()
  await phone.screen('pages/public/msg/index')
  await text(row, /请稍等/).waitFor()
  await pull(phone, { say: { storeId: '2', c: '还有问题吗' } })
  await text(row, '1').waitFor()
})

test('what was lost when the app was closed is said to be, and sent again when the user says so', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  await connected(phone)
  const url = `${chatPage}?user=500004&bId=800004`
  // Pulled before the chat opens, so that the message written next appears in the chat but is
  // marked as unsent after the restart.
  await pull(phone, { die: 'deaf' })
  const chat = await open(phone, url)
  await write(chat, '面霜还有吗')
  await text(chat, '面霜还有吗').waitFor()

  await phone.restart()
  await phone.screen('pages/tabbar/index')
  const again = await open(phone, url)
  await text(again, /^未发送/).click()
  await phone.answer('重新发送')
  await text(again, /请稍等/).waitFor()
  // The message sent again takes the place of the failed one instead of standing beside it.
  expect(await text(again, '面霜还有吗').count()).toBe(1)
})

test('the chat page keeps the app\'s cookies when it gets one of its own', async ({ start }) => {
  const phone = await start({ loggedIn: true, storage: { cookies: 'kept=1;path=/' } })
  await phone.screen('pages/tabbar/index')
  await connected(phone)
  await phone.arm([{ path: 'photo/batch', setCookie: 'route=b' }])
  await open(phone, `${chatPage}?user=500002&bId=800002&sId=2`)
  await expect.poll(() => phone.storage.get('cookies')).toContain('route=b')
  // Checked only after the new cookie has arrived. Before that the old one would be there in any
  // case.
  expect(phone.storage.get('cookies')).toContain('kept=1')
})

test('a new message does not send a hundred earlier ones to the view again', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  await pull(phone, { backlog: { storeId: '3', count: 100 } })
  const long = await open(phone, `${chatPage}?user=500003&bId=800003`)
  await text(long, '第 1 条消息').waitFor()
  // The screen is 844 high, so the newest message is in sight once its top lies above that.
  // Counting starts only then, so that the changes made by loading the backlog stay out of it.
  await expect.poll(async () => (await text(long, '第 100 条消息').boundingBox())!.y).toBeLessThan(844)
  const changes = () => phone.run('nativeViews.traffic.changes') as number
  const before = changes()
  await pull(phone, { say: { storeId: '3', c: '最新的一条' } })
  await text(long, '最新的一条').waitFor()
  // More than none shows that the counter works at all. Fewer than 50 is well below one change for
  // each of the 100 earlier messages.
  expect(changes() - before).toBeGreaterThan(0)
  expect(changes() - before).toBeLessThan(50)
})
