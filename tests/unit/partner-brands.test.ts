import type { BrandOrder } from '@/common/api/partner-brands'
import type { CashierQuery } from '@/pages/systemPay/brandAggregation/use-cashier'
import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { cashierQuery, partnerOrdersPage } from '@/common/partner-brands/links'
import { insideOrigin } from '@/common/platform/site-frame'
import { useUserStore } from '@/common/stores'
import { withCodes } from '@/common/utils/code'
import { parseQuery } from '@/common/utils/query'
import { isSameOrigin } from '@/common/utils/web-url'
import { amountsOf } from '@/pages/systemPay/brandAggregation/cashier'
import { msLeftToPay, proofOf } from '@/pages/systemPay/brandAggregation/order'
import { useBrandOrder } from '@/pages/systemPay/brandAggregation/use-brand-order'
import { useCashier } from '@/pages/systemPay/brandAggregation/use-cashier'
import { answer, phone } from './uni'

const isShown = ref(true)
let show: () => void
vi.mock('@dcloudio/uni-app', () => ({ onShow: (hook: () => void) => show = hook, onHide: () => {} }))
vi.mock('@/common/hooks/use-page-shown', () => ({ usePageShown: () => isShown }))

beforeEach(async () => {
  vi.useFakeTimers()
  isShown.value = true
  phone.storage.set('token', 'x')
  phone.pages.push({ route: 'pages/cashier' })
})
afterEach(() => void vi.useRealTimers())

const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
const sentTo = (path: string) => phone.requests.filter(({ url }) => url.includes(path))
const opened = () => [...vi.mocked(uni.redirectTo).mock.calls, ...vi.mocked(uni.navigateTo).mock.calls].map(([{ url }]) => url)

describe('the cashier', () => {
  const balance = { id: 1, type: 'SYS', name: '', icon: '' }
  const card = { ...balance, id: 4, type: 'FAST' }
  const orderInfo = { convertUnitMoney: 30, userCharge: 1.2, orderMoneyPay: 31.2 }

  async function open(query: Partial<CashierQuery>, payType = 1) {
    Object.assign(useUserStore(), { isLogin: true, userInfo: { isPayword: true } })
    answer('system/api/brand/paymode/list', { code: 200, data: { payType, sysPayList: [balance], thirdPayList: [card] } })
    answer('getDeductionList', { code: 200, data: [{ strategy: 'meal', deductMoney: 5 }] })
    const scope = effectScope()
    onTestFinished(() => scope.stop())
    const cashier = scope.run(() => useCashier({ orderNo: 'N1', moduleKey: 'KFC', ...query }))!
    await pass()
    return cashier
  }

  it.each([
    [{ name: 'CATERING_BRAND_PAY' }, 'catering-brand', undefined],
    [{ name: 'CATERING_COUPON_PAY' }, 'catering-coupon', undefined],
    [{ name: 'CATERING_MOBILE_PAY' }, 'catering-mobile', undefined],
    [{ name: 'TRAIN_MOBILE_PAY' }, 'train', undefined],
    [{ name: 'HOTEL_MOBILE_PAY' }, 'hotel', undefined],
    [{ name: 'FILM_PAY' }, 'film', undefined],
    [{ name: 'PLANE_PAY' }, 'plane', 'BPT'],
    [{ name: 'FILM_PAY', orderType: 'DL' }, 'plane', 'PPDF'],
  ])('pays %o once, at the amount that it shows', async (query, service, type) => {
    answer(`${service}/order/info`, { code: 200, data: type ? orderInfo : { orderInfo } })
    answer(`${service}/order/pay`, { code: 200, paycode: 'P1' })
    const { choose, toggleOffer, offers, amounts, payment, submit } = await open(query)
    choose('platform', balance)
    toggleOffer(offers.value![0])
    await submit()
    expect([amounts.value.shown, payment.amount]).toEqual([26.2, 26.2])
    await Promise.all([payment.views.password.onConfirm('123456'), submit()])
    expect(sentTo('order/info').map(({ url }) => parseQuery(url.split('?')[1]))).toEqual([{ orderNo: 'N1', type }, { orderNo: 'N1', type }]) // it is priced again at the tap
    expect(sentTo('order/pay').map(({ data }) => parseQuery(data)))
      .toEqual([{ payId: '1', payPassword: '123456', fromType: 'app', orderNo: 'N1', deductionStrategy: 'meal', mouduleKey: 'KFC', type, requestId: expect.any(String) }])
    expect(opened()).toEqual([`/pages/tools/brandAggregation/success?id=P1&name=${query.name}&code=KFC`])
  })

  it('names the platform\'s mode and runs the provider\'s channel; of a payment that was given up it says that a part may be taken', async () => {
    answer('film/order/info', { code: 200, data: { orderInfo } })
    answer('film/order/pay', { code: 200, paycode: 'P1', subPayType: 'KJ_TRANS_APPLY', data: '{"code":"0000"}' })
    const { choose, payment, submit } = await open({ name: 'FILM_PAY' }, 2)
    choose('provider', card)
    await submit()
    choose('platform', balance)
    await submit()
    payment.views.password.onConfirm('123456')
    await pass()
    expect([parseQuery(sentTo('order/pay')[0].data).payId, payment.views.bankCode.show]).toEqual(['1', true])
    payment.views.bankCode.onCancel()
    await pass()
    expect([phone.toasts, opened()]).toEqual([['请选择平台支付方式'], []])
    expect(vi.mocked(uni.showModal).mock.calls[0][0]!.content).toContain('从账户支付的部分可能已经扣除')
  })

  it.each([['FILM_PAY', 2], ['constructor', 0]])('sends no payment without an order: %s', async (name, orderRequests) => {
    const { choose, submit } = await open({ name })
    choose('provider', card)
    await submit()
    expect([sentTo('order/info').length, sentTo('order/pay')]).toEqual([orderRequests, []])
  })

  it('has a pay password set first', async () => {
    answer('film/order/info', { code: 200, data: { orderInfo } })
    const { choose, submit } = await open({ name: 'FILM_PAY' })
    Object.assign(useUserStore().userInfo, { isPayword: false })
    choose('platform', balance)
    await submit()
    expect(opened()).toEqual(['/pages/public/setting/pay-pwd?type=1'])
  })

  it.each([
    ['never less than nothing', orderInfo, '50', { shown: 0, due: 0 }],
    ['what it shows, where the server names no total', { convertUnitMoney: '30', userCharge: '1.2' }, 5, { shown: 26.2, due: 26.2 }],
    ['nothing without any amount', { userCharge: 1.2 }, 0, { shown: 1.2, due: undefined }],
  ])('asks for %s', (_, order, deductMoney, amounts) => expect(amountsOf(order, { strategy: '', deductMoney })).toEqual(amounts))
})

describe('an order', () => {
  const answerStatus = (status: number) => answer('film/order/info', { code: 200, data: { orderInfo: { status } } })
  const asked = () => sentTo('order/info').length

  async function openWaiting() {
    answerStatus(1)
    const scope = effectScope()
    onTestFinished(() => scope.stop())
    const { order } = scope.run(() => useBrandOrder('N1', 'FILM_PAY'))!
    show()
    await pass()
    return { order, scope }
  }

  it('is refreshed by one timer, however often it is shown, until it is served', async () => {
    const { order } = await openWaiting()
    await pass(4000)
    show()
    await pass(20_000)
    expect(asked()).toBe(4)
    answer('film/order/info', { code: 200, data: null })
    await pass(10_000)
    expect(order.value?.status).toBe(1)
    answerStatus(2)
    await pass(60_000)
    expect([asked(), order.value?.status]).toEqual([6, 2])
  })

  it.each(['hidden', 'closed', 'refused'])('is not refreshed once %s', async (end) => {
    const { order, scope } = await openWaiting()
    answer('film/order/info', { code: 500, msg: '' })
    isShown.value = end !== 'hidden'
    if (end === 'closed')
      scope.stop()
    await pass(60_000)
    expect([asked(), order.value?.status]).toEqual([end === 'refused' ? 2 : 1, 1])
  })

  const coded = [{ takeCode: 'A1' }, { takeCode: 'A2' }]
  it.each([
    [{ moduleKey: 'KFC', status: 1, productList: coded }, 'FILM_PAY', { pickupNumber: 'A1,A2' }],
    [{ moduleKey: 'KFC', status: 1, productList: [{}, {}] }, 'CATERING_BRAND_PAY', {}],
    [{ moduleKey: 'CAKE', status: 2, productList: coded }, 'CATERING_BRAND_PAY', { coupons: coded }],
    [{ moduleKey: 'CAKE', status: 0, productList: coded }, 'CATERING_BRAND_PAY', {}],
    [{ moduleKey: 'CAKE', status: 2, productList: coded }, 'FILM_PAY', {}],
  ])('%o of %s is proved by %o', (order, kind, proof) => expect(proofOf(order as unknown as BrandOrder, kind)).toEqual(proof))

  it('can be paid for half an hour', () => {
    const order = withCodes<BrandOrder>({ orderNo: '', status: 0, createTime: '2026-05-20 13:00:00' })
    expect([10, 31].map(minute => msLeftToPay(order, new Date(2026, 4, 20, 13, minute).getTime()))).toEqual([20 * 60_000, 0])
  })
})

it('hands the cashier only known, plain fields of the first posted object', () => {
  expect(cashierQuery([{ orderNo: 7, name: 'FILM_PAY', url: 'x', id: { a: 1 } }, { code: 'second' }])).toEqual({ orderNo: 7, name: 'FILM_PAY' })
  expect([cashierQuery([]), cashierQuery([null])]).toEqual([{}, {}])
})

it('finds the list of a module\'s orders', () => {
  expect(['HOTEL', 'KFC', undefined].map(key => partnerOrdersPage(key).split('moduleKey=')[1])).toEqual(['HOTEL_ORDER', 'BRAND_ORDER', 'BRAND_ORDER'])
})

it.each([
  ['https://Partner.example:443/pay?x', true],
  ['http://partner.example/', false],
  ['https://partner.example.evil.example/', false],
  ['https://partner.example@evil.example/', false],
  ['https://partner.example:8443/', false],
])('%s is the partner\'s site: %s', (url, isSame) => expect(isSameOrigin(url, 'https://partner.example/home')).toBe(isSame))

it('the partner\'s frame stays on the partner\'s site', () => {
  const urls = ['https://partner.example', 'https://partner.example/pay?x', 'tel:10086', 'http://partner.example/', 'https://partner.example.evil.example/', 'https://partner.example@evil.example/', 'https://partner.example:8443/']
  expect(urls.filter(url => new RegExp(insideOrigin('https://partner.example/home')).test(url))).toEqual(urls.slice(0, 3))
})
