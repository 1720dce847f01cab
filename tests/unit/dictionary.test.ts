/*
 * Exercises the shared loading of one dictionary: how many requests go out, in which language, and
 * what sets off a new one. The simulated server labels the value 0 according to the lang header of
 * the request, so a label shows which request it came from. Each test calls the hook within an
 * effect scope that is stopped afterwards, or its watchers would go on reacting to later changes
 * of language and login.
 */
import type { SentRequest } from './uni'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useDictionary } from '@/common/hooks/use-dictionary'
import { setLocale } from '@/common/messages'
import { useUserStore } from '@/common/stores'
import { answer, phone, reconnect } from './uni'

const type = 'order_receiving_status'
const inItsLanguage = ({ header }: SentRequest) => ({ code: 200, data: [{ dictValue: '0', dictLabel: header.lang === 'en_US' ? 'Unpaid' : '待付款' }] })

let page = effectScope()
const use = () => page.run(() => useDictionary(type))!

beforeEach(async () => {
  await setLocale('zh_CN')
  phone.storage.set('token', 'mine')
  answer(type, inItsLanguage)
  page = effectScope()
  // Vitest runs a function returned from beforeEach after the test, as its cleanup.
  return () => page.stop()
})

it('serves all who ask with one request, and finds labels by value', async () => {
  const [first, second] = [use(), use()]
  expect(first.labelOf(0)).toBe('')
  await first.load()
  // The number 0 and the text '0' find the same entry. An unknown value or null gives an empty
  // text, as does a known value before loading.
  expect([first.labelOf(0), second.labelOf('0'), use().labelOf(0), first.labelOf(9), first.labelOf(null)]).toEqual(['待付款', '待付款', '待付款', '', ''])
  expect(phone.requests).toHaveLength(1)
})

it('follows the language, and takes no late response in the former one', async () => {
  let release = () => {}
  // The Chinese answer waits for release(), so it arrives after the English one although it was
  // asked for first.
  const held = new Promise<void>(resolve => release = resolve)
  answer(type, request => request.header.lang === 'zh_CN' ? held.then(() => inItsLanguage(request)) : inItsLanguage(request))
  const { labelOf, load } = use()
  const late = load()
  await setLocale('en_US')
  await vi.waitFor(() => expect(labelOf(0)).toBe('Unpaid'))
  release()
  await late
  expect(labelOf(0)).toBe('Unpaid')
})

it.each([{ code: 500 }, { code: 200, data: null }])('can be asked again after %o', async (response) => {
  answer(type, response)
  const { items, load } = use()
  await load()
  // Even data: null leaves an empty list, and a failed attempt does not count as loaded, so the
  // next load() sends a request.
  expect(items.value).toEqual([])
  answer(type, inItsLanguage)
  await load()
  expect(items.value).toHaveLength(1)
})

it('arrives with the network, once for all who ask, and never in another language', async () => {
  vi.useFakeTimers()
  // Removes the answer set up in beforeEach, too, so that requests fail until a new one is given.
  phone.answers.length = 0
  const { labelOf } = use()
  use()
  await vi.advanceTimersByTimeAsync(0)
  await setLocale('en_US')
  await vi.advanceTimersByTimeAsync(0)
  answer(type, inItsLanguage)
  reconnect()
  await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  expect(labelOf(0)).toBe('Unpaid')
  // Two users of the hook, yet one request per occasion: the start, the change of language and the
  // reconnection. The last one asks in the current language, not the one that failed first.
  expect(phone.requests.map(({ header }) => header.lang)).toEqual(['zh_CN', 'en_US', 'en_US'])
  await setLocale('zh_CN')
  await vi.waitFor(() => expect(labelOf(0)).toBe('待付款'))
})

it('arrives when a guest has logged in', async () => {
  phone.storage.delete('token')
  const { labelOf, load } = use()
  await load()
  expect(phone.requests).toEqual([])
  // The token is stored before isLogin changes, since that change sets off the request.
  phone.storage.set('token', 'mine')
  useUserStore().isLogin = true
  await vi.waitFor(() => expect(labelOf(0)).toBe('待付款'))
})
