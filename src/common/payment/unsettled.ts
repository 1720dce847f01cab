import type { PaymentKind } from './types'
import type { PageUrl } from '@/common/navigation'
import { payResultQueries } from '@/common/api/pay'
import { $t, messagesReady } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { stored, userItem } from '@/common/storage'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { askThrice, outcomeOf } from './poll'

/** Money that may have moved. Phones close an app while its user pays in another, so this is kept in storage. */
export interface UnsettledPayment extends PaymentKind {
  /** What is paid for. A new attempt at it takes the place of the former. */
  subject: string
  /** Absent while the request has no response. */
  paycode?: string
  /** The page that tells of its success. */
  successPage?: PageUrl
  /** The user knows that it is unsettled: the next launch does not say so again. */
  isTold?: boolean
}

const item = userItem<UnsettledPayment[]>('unsettledPayment')

/** Beyond this many, the oldest are dropped. */
const mostKept = 20

function all() {
  const payments = item.get()
  return Array.isArray(payments) ? payments : []
}

export const findUnsettled = (matches: (payment: UnsettledPayment) => boolean) => all().find(matches)

export function forgetPayment(subject: string) {
  item.set(all().filter(payment => payment.subject !== subject))
}

export function rememberPayment(payment: UnsettledPayment) {
  if (stored.token.get()) // a response that comes after a logout is not the next user's
    item.set([...all().filter(({ subject }) => subject !== payment.subject), payment].slice(-mostKept))
}

/** Requests the status of a payment once, and a refusal until it is certain. */
export async function askForStatus({ status, paycode }: Pick<UnsettledPayment, 'status' | 'paycode'>) {
  return status && paycode ? askThrice(() => payResultQueries[status](paycode).then(outcomeOf, outcomeOf), ['refused']) : outcomeOf({})
}

/** Something that is to be paid: its name in the app, and the code of a payment for it that the server knows. */
export interface Payable extends Pick<PaymentKind, 'status'> {
  subject: string
  paycode?: string
}

/** A goods order, or anything else that is paid like one. */
export const payableOrder = ({ orderId, payId }: { orderId: string, payId?: string }): Payable => ({ subject: `order ${orderId}`, paycode: payId, status: 'goods' })

/**
 * To be asked before something unpaid is cancelled: `if (!await mayCancel(payableOrder(order))) return reload()`. False when it has been paid
 * meanwhile, which the user is told, and when they would rather wait for a payment that is still on its way.
 */
export async function mayCancel({ subject, paycode, status }: Payable) {
  const begun = findUnsettled(payment => payment.subject === subject || (!!paycode && payment.paycode === paycode))
  uni.showLoading({ title: 'loading...', mask: true })
  const { state } = await askForStatus(begun ?? { paycode, status })
  uni.hideLoading()
  if (state === 'paid')
    $toastApp($t('payment.paidMeanwhile'))
  if (state === 'paid' || state === 'loggedOut')
    return false
  // Without a payment that was begun here, "pending" says no more than "unpaid"
  return !begun || state === 'refused' || $showModal({ content: $t('payment.cancelStillOpen'), confirmText: $t('payment.cancelAnyway') })
}

/** Key of the text of a button that opens a payment's list. */
export const listButtonOf = ({ listButton }: PaymentKind) => listButton ?? 'order.查看订单'

let hasLooked = false

/** Reports, once after launch, the result of a payment that was still unsettled when the app closed. */
export async function recallPayment() {
  if (hasLooked)
    return
  hasLooked = true
  const payment = findUnsettled(({ isTold }) => !isTold)
  if (!payment || !stored.token.get())
    return
  const { state } = await askForStatus(payment)
  if (state === 'loggedOut')
    return
  await messagesReady
  const content = $t(state === 'paid' ? 'payment.paidMeanwhile' : state === 'refused' ? 'payment.refusedMeanwhile' : 'payment.leftOpen')
  const wantsList = await $showModal({ content, confirmText: $t(listButtonOf(payment)), cancelText: $t('payment.later') })
  if (state === 'paid' || state === 'refused')
    forgetPayment(payment.subject)
  else
    rememberPayment({ ...payment, isTold: true })
  if (wantsList)
    $goTo(payment.list)
}
