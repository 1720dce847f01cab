import { beforeEach, expect, it, vi } from 'vitest'
import { $back, $goOn, $goTo, $goToForeignLink, $toastAndBack } from '@/common/navigation'
import { $layoutGoTo, followScan } from '@/common/navigation/layout-link'
import { settings } from '@/common/settings'
import { useInitStore, useLayoutStore } from '@/common/stores'
import { useOwnUrlsStore } from '@/common/stores/own-urls'
import { decodePageQuery, parseQuery } from '@/common/utils/query'
import { phone } from './uni'

/** What the runtime was asked to open, in order. */
let moves: string[]

beforeEach(() => {
  moves = []
  for (const kind of ['navigateTo', 'redirectTo', 'reLaunch', 'switchTab'] as const)
    vi.mocked(uni[kind]).mockImplementation(({ url }: any) => void moves.push(url))
  vi.mocked(uni.navigateBack).mockImplementation(({ delta }: any) => void moves.push(`back ${delta}`))
  phone.pages.push({ route: 'pages/tabbar/index' })
})

const login = '/pages/public/account/appLogin'
const asShopper = () => phone.storage.set('token', 'token')

it('lets guests look, and asks for a login for the rest', () => {
  $goTo('/pages/classify/goods/info/index', { id: 7 })
  $goTo('/pages/order/index')
  asShopper()
  $goTo('/pages/order/index', { type: 0, empty: '' })
  expect(moves).toEqual(['/pages/classify/goods/info/index?id=7', login, '/pages/order/index?type=0'])
})

it('tells the developer of a page that does not open', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(uni.navigateTo).mockImplementation(({ url, fail }: any) => fail({ errMsg: `navigateTo:fail page ${url} is not found` }))
  asShopper()
  // @ts-expect-error -- the app has no such route
  $goTo('/pages/mistyped')
  expect(log).toHaveBeenCalledWith(expect.stringMatching(/tabbar\/index.*mistyped is not found/))
  log.mockRestore()
})

it('carries values whole', () => {
  $goTo('/pages/classify/searchResult', { keyword: 'A&B=50%' })
  const query = moves[0].split('?')[1]
  expect(decodePageQuery({ keyword: query.split('=')[1] })).toEqual({ keyword: 'A&B=50%' })
  expect(parseQuery(query)).toEqual({ keyword: 'A&B=50%' })
  expect(decodePageQuery({ keyword: '50%' })).toEqual({ keyword: '50%' })
})

it('goes home from the last page, and back only for whoever still waits', () => {
  vi.useFakeTimers()
  $back()
  $toastAndBack('已保存') // from a form that was left for a tab
  vi.runAllTimers()
  phone.pages.splice(0, 1, { route: 'pages/user/feedback' })
  $toastAndBack('已保存')
  vi.runAllTimers()
  phone.pages.push({ route: 'pages/order/index' })
  $back('2')
  $toastAndBack('已保存')
  phone.pages.push({ route: 'pages/order/details' })
  vi.runAllTimers()
  phone.pages.pop()
  $toastAndBack('已保存')
  vi.runAllTimers()
  expect(moves).toEqual(['/pages/tabbar/index', '/pages/tabbar/index', 'back 1', 'back 1'])
})

it.each([
  ['a tab', { pageType: 2, pageUrl: 'cart' }, ['/pages/tabbar/shoppingCart']],
  ['a tab that is none', { pageType: 2, pageUrl: 'garden' }, []],
  ['a form', { isLayoutForm: true, linkUrl: '12' }, ['/pages/systemPay/layoutForm/index?id=12']],
  ['a page with its own query', { linkUrl: '/pages/seckill/seckill?id=1' }, ['/pages/seckill/seckill?id=1&pageTitle=Sale']],
  ['a page with its own title', { linkUrl: '/pages/newcomers/index?pageTitle=12' }, ['/pages/newcomers/index?pageTitle=12']],
  ['a page under a web link', { isOther: true, linkUrl: '/pages/seckill/seckill' }, ['/pages/seckill/seckill']],
  ['a page with the token', { isOther: true, linkUrl: 'https://a.b/c?token=unknown&x=1' }, [`/pages/web?url=${encodeURIComponent('https://a.b/c?token=token&x=1')}`]],
  ['a site over http, which learns no token', { isOther: true, linkUrl: 'http://a.b/c?token=unknown' }, [`/pages/web?url=${encodeURIComponent('http://a.b/c')}`]],
  ['nothing', {}, []],
  ['no link', undefined, []],
])('follows a link to %s', (_, link, opened) => {
  asShopper()
  $layoutGoTo(link, 'Sale')
  expect(moves).toEqual(opened)
})

it('tells the token only to the shop\'s partners, and never for a merchant', () => {
  asShopper()
  const follow = (linkUrl: string, foreign = false) => $layoutGoTo({ isOther: true, linkUrl: `https://${linkUrl}?token=unknown` }, '', { foreign })
  follow('partner.example/a', true)
  settings.tokenHosts.push('partner.example')
  follow('partner.example/b')
  for (const linkUrl of ['evil.example/', 'partner.example@evil.example/', 'evil.example\\partner.example/', 'partner.example:8443/'])
    follow(linkUrl)
  settings.tokenHosts.pop()
  expect(moves.filter(url => decodeURIComponent(url).includes('token='))).toEqual([`/pages/web?url=${encodeURIComponent('https://partner.example/b?token=token')}`])
})

it('a page trusts the words of its URL only when the app has written them', () => {
  const isTrusted = (msg: string, path = '/pages/order/error') => useOwnUrlsStore().has(path, { msg })
  asShopper()
  $goTo('/pages/order/error', { msg: '余额不足 50%' })
  $goToForeignLink('/pages/order/error?msg=冻结')
  $layoutGoTo({ linkUrl: '/pages/order/index?msg=冻结' }, '', { foreign: true })
  followScan('https://shop/pages/nearby/pay?msg=冻结')
  expect(moves).toHaveLength(4)
  expect([isTrusted('余额不足 50%'), isTrusted('冻结'), isTrusted('余额不足 50%', '/pages/order/index')]).toEqual([true, false, false])
})

it.each(['/pages/splash?storeId=2&salt=AB12', '../splash?storeId=2'])('a merchant\'s link to %s opens nothing', (linkUrl) => {
  asShopper()
  $layoutGoTo({ linkUrl }, '', { foreign: true })
  expect(moves).toEqual([])
})

it('shows the page beneath again rather than a second one of its kind', () => {
  asShopper()
  phone.pages.push({ route: 'pages/order/index' }, { route: 'pages/order/success' })
  $goOn('/pages/order/index', { type: 1 })
  $goOn('/pages/systemPay/order/details/index', { id: 1 })
  expect(moves).toEqual(['back 1', '/pages/systemPay/order/details/index?id=1'])
})

it('marks the tab that a link leads to', () => {
  const init = useInitStore()
  init.tabbarData = [{ index: 0, link: {} }, { index: 1, link: { pageUrl: 'cart' } }] as typeof init.tabbarData
  $layoutGoTo({ pageType: 2, pageUrl: 'cart' })
  expect(init.tabbarPageIndex).toBe(1)
})

it.each([
  ['https://shop/pages/nearby/pay?id=12', '/pages/systemPay/nearby/pay?id=12', ''],
  ['https://shop/pages/nearby/pay', '/pages/systemPay/nearby/pay', ''],
  ['javascript:steal()//http://x.y/z?a=1', `/pages/web?url=${encodeURIComponent('http://x.y/z')}`, 'http://x.y/z?a=1'],
  ['6901234567890', undefined, ''],
])('follows the scanned text %s', (text, page, otherUrl) => {
  followScan(text)
  expect([moves[0], useLayoutStore().otherUrl]).toEqual([page, otherUrl])
})
