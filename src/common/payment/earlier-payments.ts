import type { OpenPayment } from './open-payments'
import { $t } from '@/common/messages'
import { $goRedirectTo } from '@/common/navigation'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { behindMask } from '@/common/utils/loading-mask'
import { wait } from '@/common/utils/wait'
import { dropPayment, isOver, notePayment, openPayments } from './open-payments'
import { askOnce, askUntilCertain } from './status'

/** Something that is to be paid: its name in the app, and the code of a payment for it that the server knows. */
export type Payable = Pick<OpenPayment, 'subject' | 'paycode' | 'status'>

/** A goods order, a reservation, or anything else that is paid like one. */
export const payableOrder = ({ orderId, payId }: { orderId: string, payId?: string }): Payable => ({ subject: `order ${orderId}`, paycode: payId, status: 'goods' })

/** Time that a page takes to open over this one, or in its place. */
const openingMs = 500

/**
 * All that this user has begun to pay for something. What is known by its code alone, since a checkout began it, belongs to its order
 * from now on: the next attempt gives the order another code.
 */
function begunFor({ subject, paycode }: Payable) {
  return openPayments().flatMap((payment) => {
    const { orders = [] } = payment
    if (payment.subject === subject || orders.includes(subject))
      return payment
    if (!paycode || payment.paycode !== paycode)
      return []
    notePayment(payment, { orders: [...orders, subject] })
    return payment
  })
}

/** What became of all that was begun. The user is told when it has been paid. */
async function stateOf(begun: OpenPayment[], { paycode, status }: Payable) {
  const open: OpenPayment[] = []
  for (const payment of begun) {
    const { state } = isOver(payment) ? await askOnce(payment) : await askUntilCertain(payment)
    if (state === 'loggedOut')
      return { state }
    if (state === 'paid') {
      dropPayment(payment)
      $toastApp($t('payment.paidMeanwhile'))
      return { state, payment }
    }
    notePayment(payment, { isRefused: state === 'refused' })
    if (state !== 'refused' && !payment.isGivenUp)
      open.push(payment)
  }
  // It may have been paid on another phone. Of a payment that was not begun here, "pending" says no more than "unpaid"
  if (paycode && !begun.some(payment => payment.paycode === paycode) && (await askOnce({ paycode, status })).state === 'paid') {
    $toastApp($t('payment.paidMeanwhile'))
    return { state: 'paid' as const }
  }
  return { state: open.length ? 'open' as const : 'none' as const, open }
}

function earlierPayments(payable: Payable) {
  const begun = begunFor(payable)
  const looking = stateOf(begun, payable)
  return begun.length || payable.paycode ? behindMask(looking) : looking
}

/** Whether something may be paid: not twice by accident. Leads to what has been paid meanwhile. */
export async function mayPay(payable: Payable) {
  const { state, payment, open } = await earlierPayments(payable)
  if (state === 'paid' && payment) {
    const page = payment.successPage ?? payment.list
    if (page)
      $goRedirectTo(page)
    await wait(openingMs)
  }
  if (state !== 'open')
    return state === 'none'
  if (!await $showModal({ content: $t('payment.stillOpen'), confirmText: $t('payment.payAnyway') }))
    return false
  open!.filter(({ paycode }) => !paycode).forEach(dropPayment) // there will never be more to say about them
  return true
}

/**
 * To be asked before something unpaid is cancelled: `if (!await mayCancel(payableOrder(order))) return reload()`. False when it
 * has been paid meanwhile, which the user is told, and when they would rather wait for a payment that is still on its way.
 */
export async function mayCancel(payable: Payable) {
  const { state } = await earlierPayments(payable)
  return state === 'none' || (state === 'open' && $showModal({ content: $t('payment.cancelStillOpen'), confirmText: $t('payment.cancelAnyway') }))
}
