import type { SystemPayOptions } from '@/common/payment'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { usePay } from '@/common/payment'
import { findUnsettled } from '@/common/payment/unsettled'
import { answer, phone } from './uni'

const page = { onShow: () => {}, onHide: () => {} }
vi.mock('@dcloudio/uni-app', () => ({
  onShow: (listener: () => void) => void (page.onShow = listener),
  onHide: (listener: () => void) => void (page.onHide = listener),
}))

beforeEach(async () => {
  vi.useFakeTimers()
  phone.storage.set('token', 'x')
  phone.pages.push({ route: 'pages/systemPay/goods/previewOrder' })
})
afterEach(() => void vi.useRealTimers())

const order = JSON.stringify({ appId: 'a', timeStamp: '1' })
const accepted = { code: 200, msg: '', paycode: 'A1', data: order }

/** What the phone's payment app says, and then the server. */
function world({ sheet = '', status = 200, msg = '' }: { sheet?: string, status?: number, msg?: string }) {
  vi.mocked(uni.requestPayment).mockImplementation(({ success, fail }: any) => sheet ? fail({ errMsg: sheet }) : success({}))
  return async () => {
    if (!status)
      throw { errMsg: 'request:fail' } // eslint-disable-line no-throw-literal
    return { code: status, msg, paycode: 'A1' }
  }
}

/** A page that takes money; `leave` goes back from it. */
function openPage() {
  const scope = effectScope()
  return { ...scope.run(() => usePay())!, leave: () => scope.stop() }
}

const paths = () => [...vi.mocked(uni.redirectTo).mock.calls, ...vi.mocked(uni.navigateTo).mock.calls].map(([{ url }]) => decodeURIComponent(String(url)))

async function pay(options: Partial<SystemPayOptions>) {
  await openPage().systemPay({ payType: 'WX', resolveData: accepted, ...options })
  await vi.runAllTimersAsync()
}

const routes = {
  successUrl: (paycode: string) => `order/success?id=${paycode}` as const,
  errorUrl: (message: string) => `order/error?msg=${encodeURIComponent(message)}` as const,
  orderUrl: 'order/index?type=1' as const,
}

describe('a page with routes reads', () => {
  it.each([
    ['paid', {}, '/pages/order/success?id=A1', []],
    ['cancelled', { sheet: '[payment微信:-2]' }, '/pages/order/index?type=1', ['您已取消付款']],
    ['refused by the app', { sheet: '[payment微信:-1]' }, '/pages/order/index?type=1', ['付款没有完成']],
    ['unclear to the app, paid for the server', { sheet: '[payment支付宝:6004]' }, '/pages/order/success?id=A1', []],
    ['refused by the bank', { status: 500, msg: '余额不足' }, '/pages/order/error?msg=余额不足', []],
    ['pending', { status: 302 }, '/pages/order/error?state=pending&paycode=A1', []],
    ['unknown', { status: 0 }, '/pages/order/error?state=unknown&paycode=A1', []],
  ])('%s', async (_, happens, path, toasts) => {
    await pay({ ...routes, api: world(happens) })
    expect(paths()).toEqual([path])
    expect(phone.toasts).toEqual(toasts)
  })
})

describe('a page that wants to know itself hears', () => {
  it.each([
    ['of the payment', {}, [expect.objectContaining({ code: 200 })]],
    ['nothing of it when it was cancelled', { sheet: '[payment微信:-2]' }, []],
    ['nothing of it while it is pending', { status: 302 }, []],
  ])('%s', async (_, happens, heard) => {
    const callBack = vi.fn()
    await pay({ callBack, api: world(happens) })
    expect(callBack.mock.calls).toEqual([heard])
    expect(paths()).toEqual([])
  })
})

it.each([
  ['STRIPE', 'intent://pay'],
  ['FAST', JSON.stringify({ code: '0000', data: { qrData: 'intent://pay' } })],
  ['SAND', '{}'],
])('says once that %s cannot be opened, and keeps no payment open', async (payType, data) => {
  vi.mocked(uni.getSystemInfoSync).mockReturnValue({ osName: 'android' } as UniApp.GetSystemInfoResult)
  await pay({ ...routes, payType, resolveData: { ...accepted, data }, api: world({}), kind: { subject: 'order', list: '/pages/order/index' } })
  expect([phone.toasts, paths(), findUnsettled(() => true)]).toEqual([['无法打开支付，请确认已安装对应的支付应用'], ['/pages/order/index?type=1'], undefined])
})

it('does not call a card payment off while its code is on the way to the bank', async () => {
  const { systemPay, confirmCommonView, closeCommonView } = openPage()
  answer('paymentConfirmation', { code: 200 })
  const resolveData = { ...accepted, subPayType: 'KJ_TRANS_APPLY', data: '{"code":"0000"}' }
  const paying = systemPay({ payType: 'FAST', resolveData, ...routes, api: world({}) })
  await Promise.all([confirmCommonView('4711'), closeCommonView(), paying])
  await vi.runAllTimersAsync()
  expect(paths()).toEqual(['/pages/order/success?id=A1'])
})

it('does not call a payment refused that has no code to ask for', async () => {
  await pay({ ...routes, resolveData: { ...accepted, paycode: undefined }, api: world({ status: 400 }) })
  expect(paths()).toEqual(['/pages/order/error?state=unknown'])
})

it('pays nothing when nothing is left to pay', async () => {
  await pay({ ...routes, resolveData: { ...accepted, state: '1' }, api: world({}) })
  expect(uni.requestPayment).not.toHaveBeenCalled()
  expect(paths()).toEqual(['/pages/order/success?id=A1'])
})

it('tells a shopper who has left the page, and leaves them where they are', async () => {
  const api = world({})
  const paying = pay({ ...routes, api })
  phone.pages.push({ route: 'pages/tabbar/index' })
  await paying
  expect([paths(), phone.toasts]).toEqual([[], ['支付成功']])
})

it('opens no payment over the page that a shopper has gone back to', async () => {
  const { systemPay, leave } = openPage()
  leave()
  for (const payType of ['WX', 'OFFLINE'])
    await systemPay({ payType, resolveData: accepted, ...routes, api: world({}) })
  expect(uni.requestPayment).not.toHaveBeenCalled()
  expect([paths(), phone.toasts]).toEqual([[], Array.from({ length: 2 }, () => '尚未付款，可在订单中继续付款')])
})

it('drops every tap until the payment has settled', async () => {
  const { payOnce, systemPay, isPaying } = openPage()
  const api = world({ status: 302 })
  const create = vi.fn(() => systemPay({ payType: 'WX', resolveData: accepted, ...routes, api }))
  payOnce(create)
  for (let second = 0; second < 8; second++) {
    payOnce(create)
    expect(create).toHaveBeenCalledOnce()
    await vi.advanceTimersByTimeAsync(700)
  }
  await vi.runAllTimersAsync()
  expect(isPaying.value).toBe(false)
})

it('asks whoever comes back from a provider\'s page how it went', async () => {
  const { systemPay, isPaying } = openPage()
  vi.mocked(uni.showModal).mockImplementation(({ success }: any) => success({ confirm: true }))
  vi.stubGlobal('plus', { ...plus, runtime: { openURL: () => {} } })
  const paying = systemPay({ payType: 'STRIPE', resolveData: { ...accepted, data: 'https://pay/1' }, ...routes, api: world({}) })
  await vi.advanceTimersByTimeAsync(600)
  await paying
  page.onHide()
  await vi.advanceTimersByTimeAsync(60_000)
  expect([isPaying.value, paths()]).toEqual([true, []])
  page.onShow()
  await vi.runAllTimersAsync()
  expect(uni.showModal).toHaveBeenCalledOnce()
  expect([isPaying.value, paths()]).toEqual([false, ['/pages/order/success?id=A1']])
})
