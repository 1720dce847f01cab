/*
 * Takes a film ticket order from its preview to the purchase request, with the server, the warning
 * dialog and the clock under the test's control. `open` loads the preview and fills in the phone
 * number, `submit` asks for the warning, and a balance payment then waits for its password. What
 * counts is the purchases that reached the phone's request list.
 */
import type { PayMode } from '@/common/api/pay'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useTicketOrder } from '@/pages/systemPay/movie/use-ticket-order'
import { answer, phone } from './uni'

const balance = { id: 1, type: 'SYS' } as PayMode
const preview = { showTime: '2026-06-03 09:05:00', originalPrice: 80, fastPriceTotal: 66, maxSpeedPriceTotal: 72 }
const purchases = () => phone.requests.filter(({ url }) => url.includes('buyFilm'))
/**
 * The phone's `uni` makes a mock on first access and keeps it, so the order code meets this same
 * one. It answers at once, within the call.
 */
const warningIs = (confirm: boolean) => vi.mocked(uni.showModal).mockImplementation((options: any) => options.success({ confirm }))

beforeEach(async () => {
  vi.useFakeTimers()
  phone.storage.set('token', 'x')
  phone.pages.push({ route: 'pages/systemPay/movie/pay' })
  answer('buyFilm', { code: 200, paycode: 'P1' })
  warningIs(true)
})
afterEach(() => void vi.useRealTimers())

async function open(data: object | null = preview, seats = '[{"seatId":"b"},{"seatId":"a"}]') {
  answer('previewOrder', { code: 200, data })
  // The scope lets the composable register its effects without a component around it.
  const order = effectScope().run(() => useTicketOrder({ showId: 'S', seats }))!
  // Lets the answer to the preview arrive before the form is touched.
  await vi.advanceTimersByTimeAsync(0)
  order.form.phone = '138'
  return order
}

// The speed picks the price from the preview: 0 gives 80, '1' gives 66 and '2' gives 72. It is
// sent as `model` with its type unchanged, number or text.
it.each([
  [0, true, 80, 1],
  ['1', false, 66, 0],
  ['2', true, 72, 1],
] as const)('buys once at speed %o, accepting other seats: %s', async (speed, acceptsOtherSeats, amount, acceptChangeseat) => {
  const { form, payment, submit } = await open()
  Object.assign(form, { speed, acceptsOtherSeats })
  await Promise.all([submit(balance), submit(balance)])
  expect(uni.showModal).toHaveBeenCalledOnce()
  expect(payment.amount).toBe(amount)
  // A further submit while the password is being confirmed must not buy a second time.
  await Promise.all([payment.views.password.onConfirm('123456'), submit(balance)])

  // `filmOrderRequest` is JSON text inside the body, so it is parsed once more below.
  const sent = purchases().map(({ data }) => typeof data === 'string' ? JSON.parse(data) : data)
  expect(sent.map(body => ({ ...body, filmOrderRequest: JSON.parse(body.filmOrderRequest) }))).toEqual([{
    payId: 1,
    payword: '123456',
    requestId: expect.any(String),
    fromType: 'app',
    filmOrderRequest: { acceptChangeseat, phoneNo: '138', model: speed, buySeats: [{ seatId: 'b' }, { seatId: 'a' }], showId: 'S', showTime: preview.showTime },
  }])
})

it.each([
  ['the warning is declined', () => warningIs(false) && open()],
  ['the server names no price', () => open(null)],
  ['the seats cannot be read', () => open(preview, '[{')],
])('buys nothing when %s', async (_, start) => {
  const { submit } = await start()
  // A balance payment would still wait for its password here, and an empty list would prove
  // nothing.
  await submit({ id: 2, type: 'WX' } as PayMode)
  expect(purchases()).toEqual([])
})
