import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, beforeEach, vi } from 'vitest'

// Nothing calls the hooks of a page, unless a test does
vi.mock('@dcloudio/uni-app', async importOriginal => Object.fromEntries(Object.keys(await importOriginal<object>()).map(name => [name, vi.fn()])))

export interface SentRequest { url: string, method: string, data?: any, header: Record<string, string> }
type Answer = object | ((request: SentRequest) => object | Promise<object>)

/** The phone that a unit test runs on: new before each test. `uni.<anything else>` is a mock function. */
export const phone = {
  storage: new Map<string, unknown>(),
  /** The page stack, the page on screen last. */
  pages: [] as { route: string, options?: object, $page?: { fullPath: string } }[],
  toasts: [] as string[],
  requests: [] as SentRequest[],
  answers: [] as { path: string, answer: Answer }[],
}

/** Says what the server responds with at a path from now on. A request to any other path finds no server. */
export function answer(path: string, answer: Answer) {
  phone.answers.unshift({ path, answer })
}

/** Tells all who listen now that the network is back. */
export function reconnect() {
  const gone = vi.mocked(uni.offNetworkStatusChange).mock.calls.map(([listener]) => listener)
  for (const [listen] of vi.mocked(uni.onNetworkStatusChange).mock.calls.filter(([listener]) => !gone.includes(listener)))
    listen({ isConnected: true, networkType: 'wifi' })
}

/** Storage and the network carry strings: nothing that leaves stays shared. */
const copy = (value: unknown) => value === undefined ? undefined : JSON.parse(JSON.stringify(value))

async function request({ success, fail, complete, ...sent }: any) {
  const request: SentRequest = { method: 'GET', header: {}, ...sent }
  phone.requests.push(request)
  const known = phone.answers.find(({ path }) => request.url.includes(path))
  try {
    if (!known)
      throw new Error('request:fail')
    const body = typeof known.answer === 'function' ? await (known.answer as (request: SentRequest) => object)(request) : known.answer
    success?.({ data: copy(body), statusCode: 200, header: {}, cookies: [] })
  }
  catch (failure) {
    fail?.({ errMsg: (failure as Error).message })
  }
  complete?.()
}

function eventBus() {
  const listeners = new Map<string, Set<(...values: any[]) => void>>()
  const $on = (name: string, listener: (...values: any[]) => void) => void listeners.set(name, (listeners.get(name) ?? new Set()).add(listener))
  const $off = (name: string, listener?: (...values: any[]) => void) => void (listener ? listeners.get(name)?.delete(listener) : listeners.delete(name))
  return {
    $on,
    $off,
    $once(name: string, listener: (...values: any[]) => void) {
      const once = (...values: any[]) => {
        $off(name, once)
        listener(...values)
      }
      $on(name, once)
    },
    $emit: (name: string, ...values: any[]) => [...listeners.get(name) ?? []].forEach(listener => listener(...values)),
  }
}

const withMocks = (known: Record<string, any>) => new Proxy(known, { get: (all, name: string) => all[name] ??= vi.fn() })

function newPhone() {
  phone.storage.clear()
  for (const list of [phone.pages, phone.toasts, phone.requests, phone.answers])
    list.length = 0
  const { storage, toasts } = phone
  vi.stubGlobal('uni', withMocks({
    request,
    ...eventBus(),
    getStorageSync: (key: string) => copy(storage.get(key) ?? ''),
    setStorageSync: (key: string, value: unknown) => void storage.set(key, copy(value)),
    removeStorageSync: (key: string) => void storage.delete(key),
    navigateTo: vi.fn(({ complete }: { complete?: () => void }) => complete?.()),
    showToast: ({ title }: { title: string }) => void toasts.push(title),
  }))
  vi.stubGlobal('plus', { nativeUI: { toast: (text: string) => void toasts.push(text) } })
  vi.stubGlobal('getCurrentPages', () => phone.pages)
  setActivePinia(createPinia())
}

newPhone() // for what modules do while they load
beforeAll(async () => (await import('@/common/messages')).messagesReady(), 60_000) // until then `$t` gives empty texts
beforeEach(newPhone)
