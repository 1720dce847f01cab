/*
 * Walks money through transfers, payments and the recall of unsettled payments, above all to see
 * that nothing is paid twice. Dialogs are answered by a stub, the clock is fake and the server's
 * answers are set per test; what counts is how many requests went out and which pages were opened.
 * A clear refusal may be tried again, whereas an unknown outcome leads to the list of records.
 * Unsettled payments are kept under their paycode until their result is known and told.
 */
import type { PayMode, PayResponse } from '@/common/api/pay'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useMoneyForm, usePayment } from '@/common/payment'
import { findUnsettled, recallPayment, rememberPayment } from '@/common/payment/unsettled'
import { apiClient } from '@/common/request'
import { withCodes } from '@/common/utils/code'
import { answer, phone } from './uni'

// Both hooks belong to a running page, which does not exist here, so they are replaced by
// functions that do nothing.
vi.mock('@dcloudio/uni-app', () => ({ onShow: () => {}, onHide: () => {} }))

beforeEach(async () => {
  vi.useFakeTimers()
  phone.storage.set('token', 'x')
  phone.pages.push({ route: 'pages/form' })
  confirmDialogs(true)
})
afterEach(() => void vi.useRealTimers())

function confirmDialogs(confirm: boolean) {
  // The dialog is answered within the call itself, so no test has to wait for a tap.
  vi.mocked(uni.showModal).mockImplementation(({ success }: any) => success({ confirm }))
}

/**
 * Redirects are listed before navigations, whatever order they happened in.
 */
const opened = () => [...vi.mocked(uni.redirectTo).mock.calls, ...vi.mocked(uni.navigateTo).mock.calls].map(([{ url }]) => url)
const dialogs = () => vi.mocked(uni.showModal).mock.calls.map(([options]) => options!.content)

async function settled(action: unknown) {
  // The action has already begun when it is passed in. Awaiting it before the timers run would
  // hang, since nothing else moves the fake clock.
  await vi.runAllTimersAsync()
  await action
}

describe('a money form', () => {
  function openForm(request: () => Promise<{ code: number, msg: string, ok?: boolean }>) {
    const form = { amount: '5' }
    const spies = { request: vi.fn(request), onDone: vi.fn(), onRefused: vi.fn() }
    // The effect scope stands in for the component in which such a function normally runs. Checks
    // and fields are functions, so they read the form when they are called, not when it is opened.
    const transfer = effectScope().run(() => useMoneyForm({ list: '/pages/user/wallet/details', checks: () => [[form.amount, '请输入金额']], fields: () => ({ ...form }), ...spies }))!
    return { form, transfer, ...spies }
  }

  it('checks first, then sends what stood there at the tap, once for all taps', async () => {
    const { form, transfer, request, onDone } = openForm(async () => ({ code: 200, msg: '' }))
    // A single space counts as empty: the user gets the toast and the password popup stays shut.
    form.amount = ' '
    await transfer.submit()
    expect([phone.toasts, transfer.passwordPopup.show]).toEqual([['请输入金额'], false])

    form.amount = '5'
    await transfer.submit()
    // Changed after the tap, when the popup is already open; the request must still carry 5.
    form.amount = '500'
    const { onConfirm } = transfer.passwordPopup
    // Two confirmations and another tap at the same moment, then one more tap after the success:
    // the request goes out once and the popup does not open again.
    await Promise.all([onConfirm('123456'), onConfirm('123456'), transfer.submit()])
    await transfer.submit()
    expect(request.mock.calls).toEqual([[{ amount: '5' }, '123456']])
    expect([onDone.mock.calls.length, transfer.passwordPopup.show]).toEqual([1, false])
    // The password may reach the request but must not be left in the phone's storage.
    expect(JSON.stringify([...phone.storage])).not.toContain('123456')
  })

  it('takes the server\'s "ok" for a success, whatever its code', async () => {
    const { transfer, onDone, onRefused } = openForm(async () => ({ code: 0, ok: true, msg: '' }))
    await transfer.submit()
    await transfer.passwordPopup.onConfirm('123456')
    expect([onDone.mock.calls.length, onRefused.mock.calls.length]).toEqual([1, 0])
  })

  // What matters is whether the server itself said no. A response with a code did, so the next tap
  // opens the password popup again. Without a code the money may have moved, so both the
  // confirmation and the next tap open the records.
  it.each([
    ['a refusal may be tried again', { code: 500, msg: '余额不足' }, [['余额不足']], [], true],
    ['a lost response leads to the records, and so does the next tap', { errMsg: 'request:fail' }, [], ['/pages/user/wallet/details', '/pages/user/wallet/details'], false],
  ])('%s', async (_, failure, refusals, pages, asksAgain) => {
    const { transfer, onRefused } = openForm(() => Promise.reject(failure))
    await transfer.submit()
    await transfer.passwordPopup.onConfirm('123456')
    await transfer.submit()
    expect([onRefused.mock.calls, opened(), transfer.passwordPopup.show]).toEqual([refusals, pages, asksAgain])
  })
})

describe('a payment ends as unknown, and is not made again,', () => {
  const faulty = () => {
    throw new TypeError('a fault of the page')
  }

  // Neither case is a refusal: the first response has no code, and in the second the payment went
  // through before the page's own callback threw.
  it.each([
    ['when a gateway responds in the server\'s place', { message: 'upstream timed out' }, {}],
    ['when the page breaks on the news that it is paid', { code: 200 }, { callBack: faulty }],
  ])('%s', async (_, response, leads) => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    answer('create', response)
    const request = () => apiClient.post('create', { custom: { getError: true } }) as Promise<PayResponse>
    const payment = effectScope().run(() => usePayment({ list: '/pages/order/index', amount: () => 5, request, ...leads }))!
    // The second tap must open the list again without a request, which makes one create and two
    // openings in all.
    for (let tap = 0; tap < 2; tap++) {
      await settled(payment.payWith({ id: 1, type: 'SYS' } as PayMode))
      await vi.advanceTimersByTimeAsync(2000)
    }
    expect([phone.requests.filter(({ url }) => url.includes('create')).length, opened()]).toEqual([1, ['/pages/order/index', '/pages/order/index']])
  })
})

describe('paying again for something whose payment is open', () => {
  const wechat = { id: 1, type: 'WX' } as PayMode

  // The columns after the title are the status of the earlier payment, the user's answer to the
  // dialog, the number of new requests and the pages opened. Code 200 means paid, 302 still open
  // and 500 refused.
  it.each([
    ['is not done when it has arrived', { code: 200 }, true, 0, ['/pages/order/success']],
    ['is not done when the user thinks better of it', { code: 302 }, false, 0, []],
    ['is done when the user insists', { code: 302 }, true, 1, ['/pages/order/success']],
    ['is done without a question when it was refused', { code: 500, msg: '已失败' }, false, 1, ['/pages/order/success']],
  ])('%s', async (_, status, insists, sent, pages) => {
    rememberPayment({ subject: 'the checkout', list: '/pages/order/index', status: 'goods', paycode: 'A1', successPage: '/pages/order/success' })
    answer('order/api/pay/result/A1', status)
    // In the row with the refusal the dialog would be declined, so the one request sent there
    // shows that no question was asked.
    confirmDialogs(insists)
    const request = vi.fn(async () => ({ code: 200, msg: '', state: '1' }))
    const payment = effectScope().run(() => usePayment({ list: '/pages/order/index', earlierPaycode: () => 'A1', amount: () => 5, request, successUrl: () => 'order/success' }))!
    await settled(payment.pay(wechat))
    expect([request.mock.calls.length, opened()]).toEqual([sent, pages])
  })
})

it('a start asks for a payment by its kind, and keeps it until the user has been told', async () => {
  // The kind chooses the address to ask: recharge leads to customer/api/recharge/result, while
  // goods in the test above led to order/api/pay/result.
  rememberPayment({ subject: 'top-up', list: '/pages/user/wallet/details', status: 'recharge', paycode: 'R1' })
  answer('customer/api/recharge/result/R1', { code: 200 })
  let wasKept = false
  vi.mocked(uni.showModal).mockImplementation(({ success }: any) => {
    // Looked up while the dialog is open. If the payment were forgotten before that, an app closed
    // at this point would never tell the user.
    wasKept = !!findUnsettled(() => true)
    success({ confirm: true })
  })
  await settled(recallPayment())
  expect([dialogs(), wasKept, findUnsettled(() => true), opened()]).toEqual([['您上次的付款已成功'], true, undefined, ['/pages/user/wallet/details']])
})

it('a card payment that was accepted while the list of cards was still closing ends on its success page', async () => {
  answer('paymentConfirmation', { code: 200 })
  answer('order/api/pay/result/C1', { code: 200 })
  const request = async () => ({ code: 200, msg: '', paycode: 'C1', subPayType: 'KJ_TRANS_APPLY', data: '{"code":"0000"}' })
  const payment = effectScope().run(() => usePayment({ list: '/pages/order/index', amount: () => 5, request, successUrl: () => 'order/success' }))!
  await settled(payment.pay(withCodes<PayMode>({ id: 4, type: 'FAST', fastPayType: 2, name: '', icon: '' })))

  // Paying by card has opened the list of cards, and the stub of the page stack has to be told so
  // by hand.
  phone.pages.push({ route: 'pages/systemPay/fastBankCard/index' })
  // Plays the part of the list page, which reports the chosen card through the events given to
  // navigateTo.
  vi.mocked(uni.navigateTo).mock.lastCall![0].events.SelectBankCard({ bindCardId: 'B1' })
  // The choice is handled while the list is still the top page; it leaves the stack only
  // afterwards, before the code is entered.
  await vi.runAllTimersAsync()
  phone.pages.pop()
  await settled(payment.views.code.onSuccess('123456'))
  // The list of cards was opened on the way as well, so the success page is looked for among the
  // pages and not expected alone.
  expect(opened()).toContain('/pages/order/success')
})
