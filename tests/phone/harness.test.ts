/*
 * Checks the simulated phone itself: whatever is closed, be it the app, a native page or a web
 * view, has to fall silent. Each test leaves something behind that would act later, closes its
 * owner, and waits long enough for the act to have happened before it looks for traces.
 */
import { expect } from 'vitest'
import { test } from './phone'

test('a closed app does nothing more, so that it cannot fail the next test', async ({ start }) => {
  // The delay keeps the first request unanswered until after the restart.
  const phone = await start({ faults: [{ path: 'demo/books', delay: 1500 }] })
  await phone.screen('pages/tabbar/index')
  const request = (then: string) => `uni.request({ url: '/order/api/demo/books', complete() { ${then} } })`
  phone.run(request(`console.log('still running'); plus.webview.create('', 'late')`))
  await phone.restart()
  await phone.run(`new Promise((done) => { ${request('done()')} })`) // asked later, so answered later
  expect(phone.errors.splice(0)).toEqual([])
  expect(phone.log).not.toContain('still running')
})

test('a native page does not report that a web view is ready: the runtime may be waiting for another', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  // Listens before the chat opens, as a report made earlier would be missed. The ids are kept as
  // texts, hence the conversion in the comparison.
  phone.run(`var ready = []; UniServiceJSBridge.subscribe('onWebviewReady', (_, id) => ready.push(id))`)
  await phone.run(`new Promise(complete => uni.navigateTo({ url: '/pages/public/msg/detail?user=500002&bId=800002', complete }))`)
  await (await phone.screen('pages/public/msg/detail')).locator('textarea').waitFor()
  expect(phone.run('ready.includes(String(getCurrentPages().slice(-1)[0].$page.id))')).toBe(false)
})

test('a closed native page ends, and draws nothing over a page that came after it', async ({ start }) => {
  const phone = await start({ loggedIn: true })
  await phone.screen('pages/tabbar/index')
  const open = (url: string) => phone.run(`new Promise(complete => uni.navigateTo({ url: '/${url}', complete }))`)
  await open('pages/public/msg/detail?user=500002&bId=800002')
  await (await phone.screen('pages/public/msg/detail')).locator('textarea').waitFor()
  phone.back()
  await phone.screen('pages/tabbar/index')
  await open('pages/user/footmark')
  await open('pages/user/feedback') // the runtime holds one view ready, so it is the second that gets the chat's
  // A chat that lived on would say after 600 ms that it has no connection
  await phone.run(`uni.$emit('chatEnded'), new Promise(done => setTimeout(done, 700))`)
  // Views that the chat drew would be found here as elements marked data-native, in the page that
  // now uses its web view.
  expect(await (await phone.screen('pages/user/feedback')).locator('[data-native]').count()).toBe(0)
})

test('a closed web view says nothing more', async ({ start }) => {
  const phone = await start()
  await phone.screen('pages/tabbar/index')
  await phone.run(`new Promise(complete => uni.navigateTo({ url: '/pages/user/feedback', complete }))`)
  const closed = await phone.screen('pages/user/feedback')
  // Adding a comparison counts 1 for the right word and 0 for anything else.
  phone.run(`var heard = 0; weex.requireModule('globalEvent').addEventListener('plusMessage', ({ data }) => heard += data === 'word')`)
  const speak = () => closed.evaluate(() => (window as any).plus.webview.postMessageToUniNView('word'))
  // Thrown from a timer, the error is uncaught in the page and does not reject the evaluation. The
  // second timer ends after the first, so the error has been raised by the time this returns.
  const fail = () => closed.evaluate('setTimeout(() => { throw new Error("fails") }), new Promise(done => setTimeout(done))')
  await speak()
  await fail()
  // Takes the expected error out of the list as well as counting it, so that it is not found there
  // later.
  expect(phone.errors.splice(0)).toHaveLength(1)
  const id = phone.run('getCurrentPages().slice(-1)[0].$page.id')
  phone.back()
  await expect.poll(() => phone.run(`plus.webview.getWebviewById(${id})`)).toBeNull() // it slides away first
  // The browser page can still run scripts after its web view has gone, so the same word and the
  // same error are tried again. The count has to stay at 1.
  await speak()
  await fail()
  expect(phone.run('heard')).toBe(1)
})
