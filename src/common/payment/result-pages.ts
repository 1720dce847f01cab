import type { OpenPayment } from './open-payments'
import type { PayEnd } from './use-channel'
import type { SendOnceOptions } from './use-send-once'
import type { PagePath } from '@/common/navigation'
import { $t } from '@/common/messages'
import { $goOn, $goRedirectTo, $goTo } from '@/common/navigation'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { dropPayment, notePayment } from './open-payments'

/** Where a page leads after its payment. Paths stand below /pages/. */
export interface ResultPages {
  /** Tells of a refusal. */
  errorUrl?: (message: string) => PagePath
  /** An accepted request has made an order: from then on taps lead there, so that nobody orders twice. */
  makesOrder?: boolean
  /** Where the user finds what is still unpaid, if not on the `list`. */
  orderUrl?: PagePath
  /** An account of the user pays its part at once, whatever becomes of the rest. */
  isCombined?: () => boolean
}

/** Forgets a payment whose end is final, and remembers any other. */
export function noteEnd(payment: OpenPayment, end: PayEnd) {
  if (end.state === 'paid' || end.state === 'transfer')
    return dropPayment(payment)
  notePayment(payment, {
    isGivenUp: end.state === 'unpaid' || end.state === 'declined',
    isRefused: end.state === 'refused',
    isTold: end.state !== 'elsewhere' || end.isTold,
  })
}

const orderError = (message: string) => `order/error?msg=${encodeURIComponent(message)}` as const

/** What a user reads who has not been sent anywhere. */
const endText = (end: Exclude<PayEnd, { state: 'transfer' | 'elsewhere' }>) => end.state === 'unpaid'
  ? $t(`payment.${end.reason === 'unopened' ? 'notOpened' : end.reason}`)
  : end.message || $t(`payment.${end.state === 'declined' ? 'refused' : end.state}`)

/** Leads to how a payment ended. A user who has gone elsewhere is told, and left there. */
export function leadTo(end: PayEnd, payment: OpenPayment | undefined, { isHere, onEnd, ...pages }: ResultPages & Pick<SendOnceOptions, 'onEnd'> & { isHere: boolean }) {
  if (onEnd && end.state !== 'transfer' && end.state !== 'elsewhere')
    return onEnd(end.state === 'paid' ? undefined : endText(end))
  const { errorUrl = orderError, orderUrl, makesOrder, isCombined } = pages
  const partlyTaken = payment && isCombined?.() && $t('payment.partlyTaken')
  switch (end.state) {
    case 'transfer':
    case 'elsewhere':
      return
    case 'paid':
      return isHere && payment?.successPage ? $goRedirectTo(payment.successPage) : $toastApp(end.message || $t('order.支付成功'))
    case 'unpaid': {
      if (partlyTaken)
        $showModal({ content: partlyTaken, showCancel: false })
      else if (end.reason !== 'unopened')
        $toastApp($t(`payment.${end.reason}`))
      // What is paid in person has been handed in, and must not be handed in again
      const orderPage = orderUrl ? `/pages/${orderUrl}` as const : (makesOrder || end.reason === 'cash') && payment?.list
      return orderPage && isHere && $goOn(orderPage)
    }
  }
  const hasFailed = end.state === 'refused' || end.state === 'declined'
  const text = (hasFailed && partlyTaken) || endText(end)
  if (!isHere)
    return $toastApp(text)
  // A payment that may still arrive has not failed: one page watches those of every kind
  return hasFailed ? $goTo(`/pages/${errorUrl(text)}`) : $goTo('/pages/order/error', { state: end.state, paycode: payment?.paycode })
}
