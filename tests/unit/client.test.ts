import { beforeEach, expect, it, vi } from 'vitest'
import { apiClient, cookieJar, isLost } from '@/common/request'
import { reactToRequests } from '@/common/request-reactions'
import { useShoppingCartStore, useUserStore } from '@/common/stores'
import { toQueryString } from '@/common/utils/query'
import { answer, phone } from './uni'

const guests = { custom: { auth: false } }
const opened = () => vi.mocked(uni.navigateTo).mock.calls.map(([{ url }]) => url)

beforeEach(() => {
  vi.useRealTimers()
  phone.storage.set('tenant', 'shop')
  phone.pages.push({ route: 'pages/tabbar/index' })
  reactToRequests()
})

function logIn(token: string) {
  phone.storage.set('token', token)
}

it.each([
  ['code 200', { code: 200 }, true],
  ['a true ok with another code', { code: 500, ok: true }, true],
  ['code 200 as text', { code: '200' }, false],
  ['any other code', { code: 500, msg: '库存不足' }, false],
])('%s', async (_, envelope, isSuccess) => {
  answer('thing', envelope)
  const call = apiClient.get('thing', guests)
  await (isSuccess ? expect(call).resolves : expect(call).rejects).toEqual(envelope)
})

it('sends what says something, and leaves the caller\'s record alone', async () => {
  answer('thing', { code: 200 })
  const form = { a: 0, b: false, c: '', d: null, e: '好&=', list: [1, 2], location: { latitude: 1, longitude: 2 } }
  await apiClient.post('/thing', { ...guests, data: form })
  expect(phone.requests[0]).toMatchObject({
    url: '/thing',
    data: 'a=0&b=false&e=%E5%A5%BD%26%3D&list=1%2C2',
    header: { tenant: 'shop', lang: 'zh_CN', latitude: '1', longitude: '2' },
  })
  expect(form).toHaveProperty('c')
})

it('keeps a guest\'s call at home, and opens one login page when asked to', async () => {
  await expect(apiClient.get('mine')).rejects.not.toHaveProperty('code')
  expect(opened()).toEqual([])
  const ask = () => apiClient.get('mine', { custom: { goLogin: true } }).catch(() => phone.pages.push({ route: 'pages/public/account/appLogin', $page: { fullPath: '/pages/public/account/appLogin' } }))
  await ask()
  await ask()
  expect(phone.requests).toEqual([])
  expect(opened()).toEqual(['/pages/public/account/appLogin'])
})

it('forgets everything of a user whose login has expired', async () => {
  logIn('old')
  phone.storage.set('userInfo', { nickname: '小满' })
  cookieJar.set('session', 'abc==')
  expect(cookieJar.header()).toBe('session=abc==')
  useShoppingCartStore().cartGoodsList = [{ store: {} as any, baskets: [] }]
  answer('mine', { code: 401 })
  await expect(apiClient.get('mine')).rejects.toEqual({ code: 401 })
  answer('open', { code: 200 })
  await apiClient.get('open', guests)
  expect(phone.requests.at(-1)!.header).not.toHaveProperty('Authorization')
  expect(phone.requests.at(-1)!.header.Cookie).toBe('')
  expect([phone.storage.has('token'), phone.storage.has('userInfo'), phone.storage.get('cookies')]).toEqual([false, false, ''])
  expect([useUserStore().userInfo.nickname, useShoppingCartStore().cartGoodsList]).toEqual(['', []])
})

it('speaks for whoever is logged in now, in a native view\'s copy too', async () => {
  vi.resetModules()
  const { apiClient: ofView } = await import('@/common/request')
  answer('thing', { code: 200 })
  await ofView.post('thing', guests)
  logIn('mine')
  phone.storage.set('locale', 'en_US').set('storeId', 's1')
  await ofView.post('thing')
  const always = { 'tenant': 'shop', 'Cookie': '', 'Content-Type': 'application/x-www-form-urlencoded' }
  expect(phone.requests.map(({ header }) => header)).toEqual([
    { ...always, lang: 'zh_CN', StorePrivateSphereId: '' },
    { ...always, lang: 'en_US', StorePrivateSphereId: 's1', Authorization: 'mine' },
  ])
})

it('does not end a new login for a late response to the old one', async () => {
  logIn('old')
  answer('mine', async () => {
    logIn('new')
    return { code: 401 }
  })
  await expect(apiClient.get('mine')).rejects.toEqual({ code: 401 })
  expect(phone.storage.get('token')).toBe('new')
})

it('tells a network failure from a refusal', async () => {
  const lost = (path: string) => apiClient.get(path, guests).catch(isLost)
  answer('refused', { code: 500 })
  answer('gateway', () => 'Bad gateway' as unknown as object)
  expect(await Promise.all(['nowhere', 'gateway', 'refused'].map(lost))).toEqual([true, true, false])
})

it('sends empty fields empty where it is asked to, and never as words', async () => {
  answer('thing', { code: 200 })
  const fields = { a: 0, b: false, c: '', d: null, e: undefined, f: Number.NaN }
  const unfiltered = { data: fields, custom: { auth: false, filter: false } }
  await apiClient.get('thing', unfiltered)
  await apiClient.get('thing', { ...guests, params: fields })
  await apiClient.post('thing', unfiltered)
  const all = 'a=0&b=false&c=&d=&e=&f='
  expect(phone.requests.map(({ url, data }) => data ?? url)).toEqual([`/thing?${all}`, `/thing?${all}`, all])
  expect(toQueryString(fields)).toBe('a=0&b=false')
})

it.each([{ ok: false, code: 1001 }, { code: 401 }])('logs out once when the messaging server responds to the logout with %j', async (refusal) => {
  answer('logout', () => phone.requests.length < 5 ? refusal : { ok: true })
  logIn('token')
  await useUserStore().outLogin()
  expect(phone.requests).toHaveLength(1)
  expect(opened()).toEqual([])
})

it('stays on the page of the closed platform when told so again', async () => {
  answer('thing', { code: 503 })
  await apiClient.get('thing', guests).catch(() => phone.pages.push({ route: 'pages/404' }))
  await apiClient.get('thing', guests).catch(() => {})
  expect(uni.reLaunch).toHaveBeenCalledOnce()
})
