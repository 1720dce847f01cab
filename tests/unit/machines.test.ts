/*
 * Checks the helpers for drink machines and then the payment of a draw, from its price to the page
 * that ends it. The helpers are plain functions, tested by tables of inputs and results. For
 * payments, `useDrawPrice` and `useDrawPayment` run together in an effect scope as they would on a
 * page, while `price` sets what the server charges for each type of deduction. The central rule is
 * that money is sent only for an amount that was on screen for the present choice.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { beerText, deductible, goodsOf, hourText, percentOf, pickupStateText, pointsEarned, scannedOrderId, sharingChecks, withDecimals } from '@/common/machines'
import { firstProblem } from '@/common/utils/checks'
import { withCodes } from '@/common/utils/code'
import { formatDate, timeText } from '@/common/utils/date'
import { useDrawPayment } from '@/pages/systemPay/beerDevice/use-draw-payment'
import { useDrawPrice } from '@/pages/systemPay/beerDevice/use-draw-price'
import { markersOf } from '@/pages/tools/beerDevice/use-machine-map'
import { answer, phone } from './uni'

// Runs the show hook at once and drops the others, as no page exists to fire them. Vitest lifts
// these calls above the imports, so they take effect although they are written below.
vi.mock('@dcloudio/uni-app', () => ({ onShow: (show: () => void) => show(), onHide: () => {}, onUnload: () => {} }))
vi.mock('@/common/hooks/use-page-shown', () => ({ usePageShown: () => ({ value: true }) }))

const payPage = 'https://m.example.com/#/pages/systemPay/beerDevice/orderPay'

// A code counts when it is a full link to exactly this page with an `id` of its own. Text before
// the link, other parameters and a trailing slash are tolerated; `orderid`, an empty id or a path
// without a host are not.
it.each([
  [`${payPage}?id=512/`, '512'],
  [`请扫码 ${payPage}?from=m&id=77&v=1`, '77'],
  [`${payPage}?orderid=77`, undefined],
  [`${payPage}?id=`, undefined],
  ['pages/systemPay/beerDevice/orderPay?id=5', undefined],
  ['https://m.example.com/#/pages/systemPay/device/orderPay?id=5', undefined],
  [undefined, undefined],
])('the code %s names the order %s', (text, id) => expect(scannedOrderId(text)).toBe(id))

// The scale must be a whole number text above 0 and up to 100, decimals included: '50abc' is
// refused although `parseFloat` would read 50.
it.each<(string | undefined)[]>([
  ['', '5', '请输入共享店主账号'],
  ['139', '', '请输入赠送比例'],
  ...['0', '-1', '100.5', '50abc'].map(scale => ['139', scale, '请设置正确的赠送比例']),
  ['139', '100', undefined],
  ['139', '12.5', undefined],
])('sharing with "%s" at "%s": %s', (userPhone, scale, problem) => expect(firstProblem(sharingChecks({ userPhone: userPhone!, scale: scale! }))).toBe(problem))

it('reads what the server and the user write', () => {
  // Surplus decimals are cut off, not rounded, and text that is no number is left as typed.
  expect(['12.349', '12.3', '12', '1.2.3'].map(typed => withDecimals(typed))).toEqual(['12.34', '12.3', '12', '1.2.3'])
  // 0.285 × 100 is 28.499999999999996 in floating point, so rounding that product alone would give
  // 28 instead of 29.
  expect([0.285, '0.125', 1, null].map(percentOf)).toEqual([29, 13, 100, 0])
  // The smaller amount is returned in the form it came in. The comparison must be numeric, since
  // as texts '10' sorts before '9'. Without a second amount the first one stands.
  expect([deductible('10', '9'), deductible(5, 30), deductible(5, undefined)]).toEqual(['9', 5, 5])
  expect([6, 3, 4, 7, 5, null].map(orderStatus => pickupStateText(withCodes({ orderId: '1', orderStatus })))).toEqual(['待取酒', '已完成', '已完成', '已取消', '已过期', '已过期'])
  expect([beerText({ skuSpec: 500, orderMoney: 20 }), beerText({ orderMoney: 20 })]).toEqual(['提酒500ml', '提酒20元'])
  expect(['9:30:00', '23:05', null].map(hourText)).toEqual(['09:30', '23:05', ''])
  expect([timeText(null), formatDate('', 'yyyy'), timeText('2025-03-05 10:00:00', 'm月d日')]).toEqual(['', '', '3月5日'])
  expect(['[{"name":"水"},null]', '{oops', '{}', null].map(goods => goodsOf({ goods }).length)).toEqual([1, 0, 0, 0])
  // 0.3 − 0.1 gives 0.19999999999999998 in floating point, so the result has to be rounded to show
  // 0.2.
  expect(['消费券', '余额'].map(payName => pointsEarned({ payName, payMoney: '0.3', orderCost: 0.1 }))).toEqual([0.2, undefined])
})

it('a machine without coordinates has no marker, and the others keep their places', () => {
  // The marker's id is the machine's place in the list, 1, and not its own id 8. Numbering after
  // the filter would give 0 and point to the machine without coordinates.
  const markers = markersOf([{ id: 7, btsLat: null, btsLgt: '' }, { id: 8, btsLat: '28.1', btsLgt: 112.9 }], 'pin.png')
  expect(markers).toMatchObject([{ id: 1, latitude: 28.1, longitude: 112.9 }])
})

describe('paying a draw', () => {
  const bank = { id: 4, type: 'FAST', name: '', icon: '' }
  // Indexed by the `type` of the price request: 0 costs the full 18, 1 is covered entirely and 2
  // leaves 8 to pay.
  const dueByKind = ['18.00', '0.00', '8.00']
  const sent = (path: string) => phone.requests.filter(({ url }) => url.endsWith(path)).map(({ data }) => {
    // Takes `requestId` out, so the expected bodies list just the remaining fields. Matching by
    // the end of the url keeps '/pay' apart from 'payInfo'.
    const { requestId, ...fields } = Object.fromEntries(new URLSearchParams(data))
    return fields
  })
  // Lists redirects before other navigations, whatever their order in time, and cuts off the
  // query.
  const opened = () => [...vi.mocked(uni.redirectTo).mock.calls, ...vi.mocked(uni.navigateTo).mock.calls].map(([{ url }]) => url.split('?')[0])

  function price(discountStrategy?: string, before: (type: number) => unknown = () => {}) {
    answer('beerOrder/payInfo', async ({ data }) => {
      const type = Number(new URLSearchParams(data).get('type'))
      // A test can return a promise here to hold back the price of one type while the others
      // answer at once.
      await before(type)
      return { code: 200, data: { orderMoney: 18, payMoney: dueByKind[type], discountMoney: 18 - Number(dueByKind[type]), discountStrategy } }
    })
  }

  async function open() {
    const page = effectScope().run(() => {
      const price = useDrawPrice('7')
      return { price, ...useDrawPayment('7', price) }
    })!
    // Waits for the first price, so a test starts from a page that already shows an amount.
    await vi.waitUntil(() => page.price.draw)
    return page
  }

  beforeEach(async () => {
    phone.storage.set('token', 'x')
    phone.pages.push({ route: 'pages/systemPay/beerDevice/orderPay' })
    // Confirms each dialog at once, so a question asked on the way doesn't stop a payment.
    vi.mocked(uni.showModal).mockImplementation(({ success }: any) => success({ confirm: true }))
    // The channel refuses whatever it is given
    answer('beerOrder/pay', { code: 200, paycode: 'P1', data: '{"code":"9999","message":"no"}' })
  })

  it('runs no channel when the deduction covers all, and names the account that was priced', async () => {
    // Without channel data there is nothing to run, so the success page opens directly. The
    // strategy is sent although the price response named none.
    answer('beerOrder/pay', { code: 200, paycode: 'P1' })
    price()
    await (await open()).pay(bank)
    expect(sent('/pay')).toEqual([{ orderId: '7', payId: '4', discountStrategy: 'jiujiao' }])
    expect(opened()).toEqual(['/pages/systemPay/beerDevice/success'])
  })

  it('prices the proposed coupons at the tap, not before, and takes no amount that was not on screen', async () => {
    price('jiuquan')
    const page = await open()
    expect([page.price.account, sent('payInfo').length]).toEqual(['jiuquan', 1])
    // The first price was for type 1. The taps trigger one request for type 2, whose 8.00 is new
    // to the user, so neither pays. A further tap, with that amount on screen, does.
    await Promise.all([page.pay(bank), page.pay(bank)])
    expect([sent('payInfo').map(({ type }) => type), sent('/pay')]).toEqual([['1', '2'], []])
    await page.pay(bank)
    expect(sent('/pay')).toMatchObject([{ discountStrategy: 'jiuquan' }])
    expect([page.payment.amount, opened()]).toEqual(['8.00', ['/pages/systemPay/beerDevice/error']])
  })

  it('never takes the price of a former choice, however late it comes', async () => {
    price('jiujiao')
    const page = await open()
    let release = () => {}
    const released = new Promise<void>(resolve => release = resolve)
    // Holds back type 1 alone. The choice without a deduction asks for type 0 and is answered
    // first, and the older price arrives between the two taps.
    price('jiujiao', type => type === 1 && released)
    page.price.choose({ account: 'jiujiao' })
    page.price.choose({ isDeducting: false })
    expect(page.price.shown).toBeUndefined()
    await page.pay(bank)
    release()
    await page.pay(bank)
    // Two taps send one payment between them, and it carries no strategy because the deduction was
    // switched off.
    expect(sent('/pay')).toEqual([{ orderId: '7', payId: '4' }])
    expect([page.price.shown?.payMoney, opened()]).toEqual(['18.00', ['/pages/systemPay/beerDevice/error']])
  })

  it.each([
    ['is lost', () => Promise.reject(new Error('request:fail'))],
    ['names no amount', () => ({ code: 200, data: { orderMoney: 18, payMoney: null } })],
  ])('sends nothing, and says so, when the price of the present choice %s', async (_, response) => {
    price('jiujiao')
    const page = await open()
    // Set after `open`, so a good price for the former choice exists. It must not be used when the
    // one for the present choice fails.
    answer('beerOrder/payInfo', response)
    page.price.choose({ isDeducting: false })
    await page.pay(bank)
    expect([sent('/pay'), opened(), phone.toasts.length]).toEqual([[], [], 1])
  })

  it('sends a whole pickup code as it was typed, once, whatever the draw costs', async () => {
    answer('beerOrder/payInfo', { code: 200, data: { skuSpec: 500 } })
    const page = await open()
    page.isRedeeming.value = true
    for (const code of ['', 'k7m2q', 'k7m2qx']) {
      page.code.value = code
      // The second call runs just for the six-character code, so the two refused codes give one
      // message each and the accepted one proves that a double tap sends once.
      await Promise.all([page.redeem(), code.length === 6 && page.redeem()])
    }
    expect(phone.toasts).toEqual(['请输入核销码', '核销码不正确'])
    expect(sent('/pay')).toEqual([{ orderId: '7', payId: '25', verifyCode: 'k7m2qx' }])
    expect(vi.mocked(uni.redirectTo).mock.calls[0][0].url).toBe('/pages/systemPay/beerDevice/success?id=7&type=2')
  })
})
