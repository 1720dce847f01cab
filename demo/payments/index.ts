import type { payResultQueries } from '../../src/common/api/pay'
import type { Handler } from '../routes'
import type { World } from '../world'
import type { Mode } from './modes'
import { Refusal } from '../routes'
import { defineState } from '../world'

/** Something that is to be paid, once. */
export interface Payment {
  /** Sent in the response to whatever created the payment, and names it in every later request. */
  paycode: string
  money: number
  title: string
  /** Whose status query knows it. */
  kind: keyof typeof payResultQueries
  /**
   * unpaid: nothing has moved; settling: the shopper has paid, the provider's word is on its way;
   * reviewing: the shop looks at the proof of a bank transfer; refused: the last attempt failed, another may follow.
   * Nothing closes a payment: whoever opens a second one for the same thing can pay both.
   */
  state: 'unpaid' | 'settling' | 'reviewing' | 'refused' | 'paid'
  /** How the shopper chose to pay. */
  mode?: Mode
  /** Pictures that prove a bank transfer. */
  voucherUrl?: string
  /** What paying brings about: the order moves on. Called once. */
  onPaid: (payment: Payment) => void
}

const paymentsOf = defineState(() => new Map<string, Payment>())

/** How long the provider's word takes: long enough for the status to be "pending" a few times. */
const providerDelayMs = 2500
/** How long the shop takes to find a bank transfer on its account. */
const reviewDelayMs = 20_000

let opened = 0

/** What is to be paid: an order of goods, unless it says otherwise. */
export type Bill = Pick<Payment, 'money' | 'title' | 'onPaid'> & Partial<Pick<Payment, 'kind'>>

/** Something payable comes into being. `startPayment` also begins to pay it. */
export function openPayment(world: World, { money, title, kind = 'goods', onPaid }: Bill): Payment {
  const paycode = `PAY${Date.now()}${String(++opened % 10_000).padStart(4, '0')}`
  const payment: Payment = { paycode, money, title, kind, state: 'unpaid', onPaid }
  paymentsOf(world).set(paycode, payment)
  return payment
}

export const paymentsIn = (world: World) => [...paymentsOf(world).values()]

export function paymentByCode(world: World, paycode: string) {
  const payment = paymentsOf(world).get(paycode)
  if (!payment)
    throw new Refusal('支付单不存在')
  return payment
}

/** The status query of one kind of payments. It knows no other. */
export const payResult = (asked: Payment['kind']): Handler => ({ world, params }) => {
  const { paycode, money, kind, state } = paymentByCode(world, params.paycode)
  if (kind !== asked)
    throw new Refusal('支付单不存在')
  if (state === 'refused')
    throw new Refusal('银行拒绝了这笔付款，请换一种方式支付')
  return { code: state === 'paid' ? 200 : 302, paycode, data: { payMoney: money } }
}

/** The money is there. However often that is said, the order moves on once. */
export function settle(payment: Payment) {
  if (payment.state === 'paid')
    return
  payment.state = 'paid'
  payment.onPaid(payment)
}

function settleLater(payment: Payment, state: Payment['state'], time: number) {
  payment.state = state
  setTimeout(() => payment.state === state && settle(payment), time).unref()
}

/** The shopper has decided in the provider's own app or page. */
export function decide(payment: Payment, decision: 'approve' | 'refuse') {
  if (payment.state !== 'unpaid' && payment.state !== 'refused')
    throw new Refusal('该笔订单已支付，请勿重复付款')
  if (decision === 'approve')
    settleLater(payment, 'settling', providerDelayMs)
  else
    payment.state = 'refused'
}

/** The shop has the proof of a transfer. It may come more than once. */
export function reviewTransfer(payment: Payment) {
  if (payment.state === 'unpaid')
    settleLater(payment, 'reviewing', reviewDelayMs)
}
