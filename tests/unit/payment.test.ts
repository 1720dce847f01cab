import type { PayMode, PayResponse } from '@/common/api/pay'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { mayCancel, payableOrder, useMoneyForm, usePayment } from '@/common/payment'
import { keepPayment, openPayments } from '@/common/payment/open-payments'
import { recallAnew } from '@/common/payment/recall'
import { waitForPayment } from '@/common/payment/status'
import { apiClient } from '@/common/request'
import { useUserStore } from '@/common/stores'
import { withCodes } from '@/common/utils/code'
import { usePaymentWatch } from '@/components/payment/result/use-payment-watch'
import { answer, phone } from './uni'

const page = { onShow: () => {} }
vi.mock('@dcloudio/uni-app', () => ({ onHide: () => {}, onUnload: () => {}, onShow: (listener: () => void) => void (page.onShow = listener) }))

const wechat = { id: 2, type: 'WX' } as PayMode
const balance = { id: 1, type: 'SYS', strategy: 'yue' } as PayMode

const answerDialogs = (confirm: boolean) => vi.mocked(uni.showModal).mockImplementation(({ success }: any) => success({ confirm }))

beforeEach(() => {
  vi.useFakeTimers()
  phone.storage.set('token', 'x')
  phone.pages.push({ route: 'pages/pay' })
  Object.assign(useUserStore(), { isLogin: true, userInfo: { userId: 'U1', isPayword: 1 } })
  answerDialogs(true)
})
afterEach(() => void vi.useRealTimers())

const dialogs = () => vi.mocked(uni.showModal).mock.calls.map(([options]) => options!.content)
const opened = () => [...vi.mocked(uni.redirectTo).mock.calls, ...vi.mocked(uni.navigateTo).mock.calls].map(([{ url }]) => decodeURIComponent(String(url)))
const sent = (path: string) => phone.requests.filter(({ url }) => url.includes(path))
const remembered = () => openPayments().map(({ paycode, isGivenUp, isRefused, isTold }) => [paycode, isGivenUp ? 'given up' : isRefused ? 'refused' : isTold ? 'told' : 'open'].join(' '))

async function settled(action?: unknown) {
  await vi.runAllTimersAsync()
  return action
}

const accepted = { code: 200, msg: '', paycode: 'A1', data: '{"appId":"a","timeStamp":"1"}' }

/** A page that takes money; `leave` goes back from it. */
function openPage(options: Partial<Parameters<typeof usePayment>[0]> = {}) {
  answer('create', accepted)
  const scope = effectScope()
  const payment = scope.run(() => usePayment({
    status: 'goods',
    list: '/pages/order/index',
    amount: () => 5,
    request: fields => apiClient.post('create', { data: fields, custom: { getError: true } }) as Promise<PayResponse>,
    successUrl: paycode => `order/success?id=${paycode}` as const,
    orderUrl: 'order/index?type=1',
    ...options,
  }))!
  return { payment, leave: () => scope.stop() }
}

/** What the payment app reports; nothing when its user comes back by the app switcher. */
function report(message?: string) {
  vi.mocked(uni.requestPayment).mockImplementation(({ success, fail }: any) => message === undefined ? undefined : message ? fail({ errMsg: message }) : success({}))
}

const statusAnswers: Record<string, object | undefined> = { paid: { code: 200 }, pending: { code: 302 }, refused: { code: 500, msg: '余额不足' }, lost: undefined }

it.each([
  ['paid', '', 'paid', '/pages/order/success?id=A1', [], []],
  ['paid, though the phone could not say so', '[payment支付宝:6004]', 'paid', '/pages/order/success?id=A1', [], []],
  ['paid, though the app says "cancelled"', '[payment微信:-2]', 'paid', '/pages/order/success?id=A1', [], []],
  ['paid, though its user came back without a word', undefined, 'paid', '/pages/order/success?id=A1', [], []],
  ['cancelled', '[payment微信:-2]', 'pending', '/pages/order/index?type=1', ['您已取消付款'], ['A1 given up']],
  ['refused by the app', '[payment微信:-1]', 'pending', '/pages/order/index?type=1', ['付款没有完成'], ['A1 given up']],
  ['refused by the bank', '', 'refused', '/pages/order/error?msg=余额不足', [], ['A1 refused']],
  ['pending', '', 'pending', '/pages/order/error?state=pending&paycode=A1', [], ['A1 told']],
  ['unknown', '', 'lost', '/pages/order/error?state=unknown&paycode=A1', [], ['A1 told']],
])('a payment that is %s leads on, and is remembered until that is final', async (_, said, status, path, toasts, records) => {
  report(said)
  if (statusAnswers[status])
    answer('pay/result/A1', statusAnswers[status])
  const paying = openPage().payment.pay(wechat)
  await vi.advanceTimersByTimeAsync(60_000)
  if (said === undefined)
    vi.mocked(uni.onAppShow).mock.lastCall![0]({} as never)
  await settled(paying)
  expect([opened(), phone.toasts, remembered()]).toEqual([[path], toasts, records])
})

it.each([
  ['paid', { code: 200 }, '', [undefined]],
  ['refused', { code: 500, msg: '余额不足' }, '', ['余额不足']],
  ['cancelled', { code: 302 }, '[payment微信:-2]', ['您已取消付款']],
])('a payment inside another page tells that it is %s, and opens nothing', async (_, status, said, told) => {
  report(said)
  answer('pay/result/A1', status)
  const onEnd = vi.fn()
  await settled(openPage({ onEnd, makesOrder: true }).payment.pay(wechat))
  page.onShow() // the page around it is shown again
  expect([onEnd.mock.calls.map(([message]) => message), opened(), phone.toasts]).toEqual([told, [], []])
})

it('a payment inside another page tells that nobody knows its end', async () => {
  answer('create', undefined as never)
  const onEnd = vi.fn()
  const { payment } = openPage({ onEnd, request: () => apiClient.post('nowhere', {}) as never })
  await settled(payment.pay(wechat))
  expect([onEnd.mock.calls.length, opened(), dialogs()]).toEqual([1, [], []])
})

describe('a payment', () => {
  beforeEach(() => report(''))

  it('is not sent at another price than the one on screen', async () => {
    const { payment } = openPage({ price: async () => '7.00' })
    await settled(payment.pay(wechat))
    expect([dialogs(), sent('create')]).toEqual([['应付金额有变化，请核对后再付款。现在是：7.00'], []])
  })

  it('is not sent for a page that was left while its price was asked', async () => {
    const { payment, leave } = openPage({ price: () => new Promise(resolve => setTimeout(resolve, 500, 5)) })
    const paying = payment.pay(wechat)
    leave()
    await settled(paying)
    expect(sent('create')).toEqual([])
  })

  it('is sent once for all taps, by a name that a server can tell it by', async () => {
    answer('pay/result/A1', { code: 302 })
    const { payment } = openPage()
    const tap = () => payment.onTap(() => payment.pay(wechat))
    for (let second = 0; second < 8; second++) {
      tap()
      await vi.advanceTimersByTimeAsync(700)
    }
    expect(sent('create').map(({ data }) => data)).toEqual([expect.stringMatching(/requestId=\d/)])
  })

  it('makes one order: from then on taps lead to the list', async () => {
    answer('pay/result/A1', { code: 500 })
    const { payment } = openPage({ makesOrder: true })
    const tap = async () => settled(payment.onTap(() => payment.pay(wechat)))
    await tap()
    await tap()
    expect([sent('create').length, opened()[0]]).toEqual([1, '/pages/order/index'])
  })

  it('tells a user who has gone elsewhere, and opens nothing over the page that they went back to', async () => {
    answer('pay/result/A1', { code: 200 })
    const { payment, leave } = openPage()
    const paying = payment.pay(wechat)
    phone.pages.push({ route: 'pages/tabbar/index' })
    await settled(paying)
    await vi.advanceTimersByTimeAsync(1000)
    answer('create', () => new Promise(resolve => setTimeout(resolve, 500, accepted)))
    const other = payment.pay(wechat)
    await vi.advanceTimersByTimeAsync(100)
    leave()
    await settled(other)
    expect([opened(), phone.toasts, vi.mocked(uni.requestPayment).mock.calls.length]).toEqual([[], ['支付成功', '尚未付款。如已下单，可在订单中继续付款'], 1])
  })

  const holds = (yue: number | null, jifen = 5) => ({ code: 200, data: [{ strategy: 'yue', money: yue }, { strategy: 'jifen', money: jifen }] })
  const late = (response: object) => () => new Promise<object>(resolve => setTimeout(resolve, 5000, response))
  const busy = { code: 500, msg: '系统繁忙' }

  it.each<[string, object, object[], string, unknown?]>([
    ['a gateway responds in the server\'s place', { message: 'upstream timed out' }, [holds(9)], '网络中断'],
    ['the server refuses what it has carried out', busy, [holds(9), holds(4)], '服务器提示失败，但您的账户余额已减少'],
    ['the server refuses, and the account can\'t be read', busy, [holds(9), busy], '服务器提示失败，但暂时无法核对'],
    ['the server refuses, and has no list of accounts', busy, [{ code: 200, data: null }], '服务器提示失败，但暂时无法核对'],
    ['the server refuses, and its list lacks the account that pays', busy, [holds(9), { code: 200, data: [{ strategy: 'jifen', money: 5 }] }], '服务器提示失败，但暂时无法核对'],
    ['the server refuses, and no list of accounts has ever come', busy, [busy], '服务器提示失败，但暂时无法核对', []],
  ])('is in doubt, and not made again, when %s', async (_, response, accounts, words, shown = holds(9).data) => {
    useUserStore().accountList = shown as never
    answer('account', () => accounts.length > 1 ? accounts.shift() : accounts[0])
    const { payment } = openPage()
    answer('create', response)
    for (let tap = 0; tap < 2; tap++)
      await settled(payment.onTap(() => payment.payWith(balance, '123456')))
    expect([sent('create').length, dialogs().length, dialogs()[0]?.startsWith(words), opened()]).toEqual([1, 1, true, ['/pages/order/index', '/pages/order/index']])
  })

  it.each([
    ['whatever the others do', [holds(9, 5), holds(9, 2)]],
    ['though each list was lost at first', [busy, holds(9), { code: 200, data: null }, holds(9)]],
    ['though the first list never comes', [() => new Promise<object>(() => {}), holds(9), holds(9)]],
    ['though every list is late', [late(holds(9))]],
  ])('was refused when the account that pays holds what it did right before, %s', async (_, accounts) => {
    useUserStore().accountList = [{ strategy: 'yue', money: 99 }] as never // from before the last purchase
    answer('account', () => {
      const next = accounts.length > 1 ? accounts.shift()! : accounts[0]
      return typeof next === 'function' ? next() : next
    })
    const { payment } = openPage()
    answer('create', { code: 500, msg: '支付密码错误' })
    await settled(payment.payWith(balance, '654321'))
    expect([dialogs(), opened(), remembered()]).toEqual([[], ['/pages/order/error?msg=支付密码错误'], []])
  })

  it.each<[string, object[] | null, object?]>([
    ['holds 0', holds(0).data],
    ['holds null', holds(null).data],
    ['is missing', [{ strategy: 'jifen', money: 5 }]],
    ['stands in no list', null],
    ['held nothing when it could last be read', holds(0).data, busy],
  ])('was refused when the account that pays %s, as before', async (_, data, response = { code: 200, data }) => {
    useUserStore().accountList = (data ?? []) as never
    answer('account', response)
    const { payment } = openPage()
    answer('create', { code: 500, msg: '余额不足' })
    await settled(payment.payWith(balance, '123456'))
    expect([dialogs(), opened(), remembered()]).toEqual([[], ['/pages/order/error?msg=余额不足'], []])
  })

  it('in person is handed in once: the next tap leads to the list', async () => {
    answer('pay/result/A1', { code: 302 })
    const { payment } = openPage({ orderUrl: undefined })
    for (let tap = 0; tap < 2; tap++)
      await settled(payment.onTap(() => payment.pay({ ...wechat, type: 'CASH' })))
    expect([phone.toasts, sent('create').length, opened()]).toEqual([['已提交，请当面付款'], 1, ['/pages/order/index', '/pages/order/index']])
  })

  it('with a card is not called off while its code is on the way to the bank', async () => {
    answer('paymentConfirmation', { code: 200 })
    answer('pay/result/C1', { code: 200 })
    const { payment } = openPage({ request: async () => ({ code: 200, msg: '', paycode: 'C1', subPayType: 'KJ_TRANS_APPLY', data: '{"code":"0000"}' }) })
    await settled(payment.pay(withCodes<PayMode>({ id: 4, type: 'FAST', fastPayType: 2, name: '', icon: '' })))
    phone.pages.push({ route: 'pages/systemPay/fastBankCard/index' })
    vi.mocked(uni.navigateTo).mock.lastCall![0].events.SelectBankCard({ bindCardId: 'B1' })
    await settled()
    phone.pages.pop()
    payment.views.bankCode.onConfirm('123456')
    payment.views.bankCode.onCancel()
    await settled()
    expect(opened()).toContain('/pages/order/success?id=C1')
  })

  it.each([
    ['without a code', undefined, ['您已取消付款'], '/pages/order/index?type=1', ['C1 given up'], 0],
    ['after a code that the server refused', { code: 500, msg: '交易处理中' }, [], '/pages/order/error?msg=付款没有完成', ['C1 refused'], 1],
    ['after a code that may have arrived', {}, [], '/pages/order/error?state=pending&paycode=C1', ['C1 told'], 1],
    ['after a refused code, while the status can\'t be read', { code: 500, msg: '交易处理中' }, [], '/pages/order/error?state=unknown&paycode=C1', ['C1 told'], 1, {}],
  ])('with a card is called off %s, and the next attempt asks if the bank may have taken it', async (_, response, toasts, path, records, questions, status = { code: 302 }) => {
    answer('pay/result/C1', status)
    if (response)
      answer('paymentConfirmation', response)
    const payable = payableOrder({ orderId: '7', payId: 'C1' })
    const request = async () => ({ code: 200, msg: '', paycode: 'C1', subPayType: 'KJ_TRANS_APPLY', data: '{"code":"0000"}' })
    const { payment } = openPage({ request, paysFor: () => payable })
    const paying = payment.pay({ ...wechat, type: 'FAST' })
    await vi.advanceTimersByTimeAsync(100)
    expect(remembered()).toEqual(['C1 given up']) // should the phone close the app now
    if (response) {
      await payment.views.bankCode.onConfirm('654321')
      expect(remembered()).toEqual(['C1 open'])
    }
    payment.views.bankCode.onCancel()
    await settled(paying)
    expect([phone.toasts.filter(text => text !== '交易处理中'), opened(), remembered()]).toEqual([toasts, [path], records])
    await settled(openPage({ paysFor: () => payable }).payment.payWith(balance, '123456'))
    expect(dialogs().filter(text => text?.includes('仍要支付吗')).length).toBe(questions)
  })

  it('with a card asks nobody for a pay password that they have not set', async () => {
    delete useUserStore().userInfo.isPayword
    const { payment } = openPage({ alwaysPassword: true })
    await settled(payment.pay(withCodes<PayMode>({ id: 4, type: 'FAST', fastPayType: 2, name: '', icon: '' })))
    vi.mocked(uni.navigateTo).mock.lastCall![0].events.SelectBankCard({ bindCardId: 'B1' })
    await settled()
    expect([payment.views.password.show, opened().at(-1)]).toEqual([false, '/pages/public/setting/pay-pwd?type=1'])
  })

  it.each([
    ['a page that cannot be opened', 'STRIPE', 'intent://pay', '无法打开支付，请确认已安装对应的支付应用'],
    ['a channel that this app does not know', 'NEW_PAY', '{}', '付款没有完成'],
  ])('through %s fails, and says so', async (_, type, data, toast) => {
    answer('pay/result/A1', { code: 302 })
    const { payment } = openPage({ request: async () => ({ ...accepted, data }) })
    await settled(payment.pay({ ...wechat, type }))
    expect([phone.toasts, opened()]).toEqual([[toast], ['/pages/order/index?type=1']])
  })

  it('is asked about when its user is back from a provider\'s page', async () => {
    answer('pay/result/A1', { code: 200 })
    vi.stubGlobal('plus', { ...plus, runtime: { openURL: () => {} } })
    const { payment } = openPage({ request: async () => ({ ...accepted, data: 'https://pay/1' }) })
    const paying = payment.pay({ ...wechat, type: 'STRIPE' })
    await vi.advanceTimersByTimeAsync(600)
    expect([payment.isPaying, payment.isLoading]).toEqual([true, false])
    page.onShow()
    await settled(paying)
    expect([dialogs(), opened()]).toEqual([['是否支付成功？'], ['/pages/order/success?id=A1']])
  })
})

/** Of a checkout, which knew no order yet. */
const earlier = { id: 'E', userId: 'U1', startedAt: Date.now(), subject: 'checkout 1', paycode: 'E1', status: 'goods', list: '/pages/order/index', listButton: 'order.查看订单', successPage: '/pages/order/success' } as const

describe('while an earlier payment for it', () => {
  it.each([
    ['has arrived', {}, 'paid', true, false, ['您上次的付款已成功'], []],
    ['is on its way, and the user would rather wait', {}, 'pending', false, false, [], ['E1 open']],
    ['is on its way, and the user insists', {}, 'pending', true, true, [], ['E1 open']],
    ['was refused', {}, 'refused', false, true, [], ['E1 refused']],
    ['was refused, and is on its way after all', { isRefused: true }, 'pending', false, false, [], ['E1 open']],
    ['was given up', { isGivenUp: true }, 'pending', false, true, [], ['E1 given up']],
    ['was given up, and has arrived after all', { isGivenUp: true }, 'paid', true, false, ['您上次的付款已成功'], []],
    ['was made on another phone', { userId: 'U2' }, 'paid', true, false, ['您上次的付款已成功'], []],
  ])('%s, an order is paid or cancelled only knowingly', async (_, more, status, insists, may, toasts, records) => {
    const payable = payableOrder({ orderId: '7', payId: 'E1' })
    answer('pay/result/E1', statusAnswers[status]!)
    answerDialogs(insists)
    keepPayment({ ...earlier, ...more })
    const cancelling = mayCancel(payable)
    await settled()
    expect([await cancelling, phone.toasts, remembered()]).toEqual([may, toasts, records])

    phone.toasts.length = 0
    keepPayment({ ...earlier, ...more })
    await settled(openPage({ paysFor: () => payable, request: async () => ({ ...accepted, state: 1 }) }).payment.pay(wechat))
    expect([phone.toasts, opened().includes('/pages/order/success?id=A1')]).toEqual([toasts, may])
  })
})

it.each([
  ['a code of its own', 'A1'],
  ['the same code', 'E1'],
])('a payment on its way is not forgotten for a second attempt with %s that is given up', async (_, paycode) => {
  keepPayment(earlier)
  answer('pay/result', { code: 302 })
  report('[payment微信:-2]')
  let payId = 'E1'
  const { payment } = openPage({ paysFor: () => payableOrder({ orderId: '7', payId }), request: async () => ({ ...accepted, paycode }) })
  await settled(payment.pay(wechat)) // knowing of the first one
  payId = paycode
  answerDialogs(false)
  const again = mayCancel(payableOrder({ orderId: '7', payId }))
  await settled(payment.pay(wechat))
  expect([await again, dialogs().map(text => text?.slice(0, 9)), vi.mocked(uni.requestPayment).mock.calls.length]).toEqual([false, ['上一笔付款还在确认', '付款还在确认中，取', '上一笔付款还在确认'], 1])
})

it('the front of the app tells each user of their own payments, until they have arrived', async () => {
  phone.storage.set('token', 'y')
  keepPayment({ ...earlier, status: 'recharge' })
  keepPayment({ ...earlier, id: 'F', paycode: 'F1', userId: 'U2' })
  const comeToFront = async () => settled(recallAnew())
  answer('recharge/result/E1', { code: 302 })
  await Promise.all([comeToFront(), comeToFront()])
  await comeToFront()
  answer('recharge/result/E1', { code: 200 })
  await comeToFront()
  await comeToFront()
  expect([dialogs(), opened(), remembered()]).toEqual([['您有一笔付款还没有确认结果，请先查看，避免重复支付', '您上次的付款已成功'], ['/pages/order/index', '/pages/order/index'], []])
  useUserStore().userInfo.userId = 'U2'
  expect(remembered()).toEqual(['F1 open'])
})

it('whoever logs in during a look-up hears nothing of the former user\'s payments', async () => {
  phone.storage.set('token', 'z')
  keepPayment(earlier)
  keepPayment({ ...earlier, id: 'F', paycode: 'F1' })
  answer('pay/result', () => {
    useUserStore().userInfo.userId = 'U2'
    return { code: 200 }
  })
  await settled(recallAnew())
  expect([dialogs(), sent('pay/result').length]).toEqual([[], 1])
  useUserStore().userInfo.userId = 'U1'
  expect(remembered()).toEqual(['E1 open', 'F1 open'])
  vi.setSystemTime(Date.now() + 8 * 86_400_000) // nobody will settle them any more
  expect(remembered()).toEqual([])
})

it('the page of a payment on its way asks for a minute, and again whenever its user is back', async () => {
  answer('pay/result/A1', { code: 302 })
  effectScope().run(() => usePaymentWatch({ state: 'pending', paycode: 'A1' }))
  for (const requests of [20, 40]) {
    page.onShow()
    await settled()
    expect(sent('pay/result').length).toBe(requests)
  }
})

describe('a payment that was made elsewhere is waited for', () => {
  it.each([
    ['paid after a while', ['pending', 'pending', 'paid'], 'paid', [1300, 2300, 3300]],
    ['never decided', ['pending'], 'pending', [1300, 2300, 3300, 4300, 5300]],
    ['refused', ['pending', 'refused'], 'refused', [1300, 2300, 5600, 8900]],
    ['paid, though the server was in trouble at first', ['refused', 'paid'], 'paid', [1300, 4600]],
    ['no response at all', ['lost'], 'unknown', [1300, 4600, 7900]],
  ])('%s', async (_, answers, state, times) => {
    const start = Date.now()
    const asked: number[] = []
    answer('pay/result/A1', () => {
      asked.push(Date.now() - start)
      const next = statusAnswers[answers.length > 1 ? answers.shift()! : answers[0]]
      return next ?? Promise.reject(new Error('request:fail'))
    })
    const waiting = waitForPayment({ paycode: 'A1' })
    await settled()
    expect([(await waiting).state, asked]).toEqual([state, times])
  })
})

describe('a money form', () => {
  function openForm(request: () => Promise<{ code: number, msg: string, ok?: boolean }>) {
    const form = { amount: '5' }
    const spies = { request: vi.fn(request), onDone: vi.fn(), onRefused: vi.fn() }
    const transfer = effectScope().run(() => useMoneyForm({
      list: '/pages/user/wallet/details',
      checks: () => [[form.amount, '请输入金额']],
      fields: () => ({ ...form }),
      summary: ({ amount }) => ({ payMoney: amount, payee: '小满' }),
      ...spies,
    }))!
    return { form, transfer, ...spies }
  }

  it('checks first, then sends what stood there at the tap, once for all taps', async () => {
    const { form, transfer, request, onDone } = openForm(async () => ({ code: 200, msg: '' }))
    form.amount = ' '
    await transfer.submit()
    expect([phone.toasts, transfer.passwordPopup.show]).toEqual([['请输入金额'], false])

    form.amount = '5'
    await transfer.submit()
    form.amount = '500'
    expect(transfer.passwordPopup).toMatchObject({ show: true, payMoney: '5', payee: '小满' })
    const { onConfirm } = transfer.passwordPopup
    await Promise.all([onConfirm('123456'), onConfirm('123456'), transfer.submit()])
    await transfer.submit()
    expect(request.mock.calls).toEqual([[{ amount: '5' }, '123456']])
    expect([onDone.mock.calls.length, transfer.passwordPopup.show]).toEqual([1, false])
    expect(JSON.stringify([...phone.storage])).not.toContain('123456')
  })

  it('takes the server\'s "ok" for a success, whatever its code', async () => {
    const { transfer, onDone, onRefused } = openForm(async () => ({ code: 0, ok: true, msg: '' }))
    await transfer.submit()
    await transfer.passwordPopup.onConfirm('123456')
    expect([onDone.mock.calls.length, onRefused.mock.calls.length]).toEqual([1, 0])
  })

  it.each([
    ['a refusal may be tried again', { code: 500, msg: '余额不足' }, [['余额不足']], [], true],
    ['a lost response leads to the records, and so does the next tap', { errMsg: 'request:fail' }, [], ['/pages/user/wallet/details', '/pages/user/wallet/details'], false],
  ])('%s', async (_, failure, refusals, pages, asksAgain) => {
    answer('account', { code: 200, data: [{ strategy: 'yue', money: 9 }] })
    const { transfer, onRefused } = openForm(() => Promise.reject(failure))
    await transfer.submit()
    await transfer.passwordPopup.onConfirm('123456')
    await transfer.submit()
    expect([onRefused.mock.calls, opened(), transfer.passwordPopup.show]).toEqual([refusals, pages, asksAgain])
  })
})
