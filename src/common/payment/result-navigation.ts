import type { PayOutcome } from './poll'
import type { SystemPayOptions } from './types'
import { $t } from '@/common/messages'
import { $goOn, $goRedirectTo, $goTo } from '@/common/navigation'
import { $toastApp } from '@/common/utils/feedback'
import { fieldOf } from './next-step'
import { forgetPayment, rememberPayment } from './unsettled'

type Unpaid = Exclude<PayOutcome, { state: 'paid' }>

/** How long a page takes to navigate to its result. Until then it still takes taps. */
export const leavingMs = 1000

/** Leads from the pay page to what became of the payment. A shopper who has gone elsewhere is told, and left there. */
export function resultPages({ resolveData, orderIdKey = 'paycode', successUrl, errorUrl, orderUrl, callBack, kind }: SystemPayOptions, { isHere, onPaid }: { isHere: () => boolean, onPaid: () => void }) {
  const paycode = fieldOf(resolveData, orderIdKey)
  const forget = () => kind && forgetPayment(kind.subject)

  /** The paycode is kept until its status is final. */
  function remember({ isTold = false } = {}) {
    const success = successUrl?.(paycode)
    if (kind)
      rememberPayment({ ...kind, paycode, isTold, successPage: success ? `/pages/${success}` : undefined })
  }

  function toSuccess(result: object) {
    onPaid()
    forget()
    if (callBack)
      return callBack(result as Parameters<typeof callBack>[0])
    const path = successUrl?.(fieldOf(result, orderIdKey) || paycode)
    if (!isHere())
      $toastApp($t('order.支付成功'))
    else if (path)
      $goRedirectTo(`/pages/${path}`)
  }

  /** Nothing was paid. Whatever could not be opened has told the user why. */
  function toOrder(reason: 'cancelled' | 'refused' | 'kept' | 'unopened') {
    forget()
    if (reason !== 'unopened')
      $toastApp($t(`payment.${reason}`))
    if (callBack)
      callBack()
    else if (orderUrl && isHere())
      $goOn(`/pages/${orderUrl}`)
  }

  function toError({ state, message }: Unpaid) {
    if (state === 'refused')
      forget()
    else
      remember({ isTold: true })
    const text = message || $t(`payment.${state}`)
    if (!isHere())
      return $toastApp(text)
    if (!errorUrl) {
      $toastApp(text)
      return orderUrl ? $goOn(`/pages/${orderUrl}`) : callBack?.()
    }
    const path = errorUrl(text)
    if (!path)
      return
    // A payment that may still arrive has not failed: one page watches those of every kind
    if (state === 'refused')
      $goTo(`/pages/${path}`)
    else
      $goTo('/pages/order/error', { state, paycode })
  }

  return { remember, toSuccess, toOrder, toError }
}
