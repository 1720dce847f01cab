import type { PayOutcome } from './poll'
import type { SystemPayOptions } from './types'
import { $t } from '@/common/messages'
import { $goOn, $goRedirectTo, $goTo } from '@/common/navigation'
import { $toastApp } from '@/common/utils/feedback'
import { fieldOf } from './next-step'
import { forgetPayment } from './unsettled'

type Unpaid = Exclude<PayOutcome, { state: 'paid' }>

/** Leads from the pay page to what became of the payment. A shopper who has gone elsewhere is told, and left there. */
export function leadOn({ resolveData, orderIdKey = 'paycode', successUrl, errorUrl, orderUrl, callBack }: SystemPayOptions, isHere: () => boolean) {
  function toSuccess(result: object) {
    forgetPayment()
    if (callBack)
      return callBack(result as Parameters<typeof callBack>[0])
    const path = successUrl?.(fieldOf(result, orderIdKey) || fieldOf(resolveData, orderIdKey))
    if (!isHere())
      $toastApp($t('order.支付成功'))
    else if (path)
      $goRedirectTo(`/pages/${path}`)
  }

  /** Nothing was paid. */
  function toOrder(reason: 'cancelled' | 'refused' | 'kept') {
    forgetPayment()
    $toastApp($t(`payment.${reason}`))
    if (callBack)
      callBack()
    else if (orderUrl && isHere())
      $goOn(`/pages/${orderUrl}`)
  }

  function toError({ state, message }: Unpaid) {
    forgetPayment()
    const text = message || $t(`payment.${state}`)
    if (!isHere())
      return $toastApp(text)
    if (!errorUrl) {
      $toastApp(text)
      return orderUrl ? $goOn(`/pages/${orderUrl}`) : callBack?.()
    }
    const path = errorUrl(text)
    if (path) // a payment that may still arrive is watched from there
      $goTo(`/pages/${path}`, state === 'refused' ? {} : { state, paycode: fieldOf(resolveData, orderIdKey) })
  }

  return { toSuccess, toOrder, toError }
}
