import type { AcceptedPayment } from './use-settlement'
import { reactive } from 'vue'
import { confirmQuickPayment } from '@/common/api/pay'
import { $t } from '@/common/messages'
import { isLost } from '@/common/request'

type CardPayment = Pick<AcceptedPayment, 'paycode' | 'ask'>

/** Whether the money has moved, whatever the response to the code said. */
const isPaid = async ({ ask }: CardPayment) => !!ask && ask().then(({ code }) => code === 200, () => false)

/** A card payment that waits for the code which the bank has sent. */
export function useSmsConfirmation() {
  const commonViewParam = reactive({ cardValidCodePopupShow: false })
  let waiting: CardPayment & { confirmed: () => void, abandoned: (reason: object) => void, wasRefused?: boolean } | undefined
  let isAsking = false

  /** Ends the wait for this payment, unless another has taken its place. */
  function end(payment: typeof waiting) {
    if (waiting !== payment)
      return
    waiting = undefined
    commonViewParam.cardValidCodePopupShow = false
  }

  async function closeCommonView() {
    if (isAsking)
      return // the code is on its way to the bank: too late to call it off
    const payment = waiting
    end(payment)
    if (payment?.wasRefused && await isPaid(payment))
      payment.confirmed()
    else
      payment?.abandoned({ msg: $t('payment.cancelled') })
  }

  /** Resolves once the bank has the code, and rejects when the shopper closes the popup. */
  function waitForCode(payment: CardPayment) {
    closeCommonView()
    commonViewParam.cardValidCodePopupShow = true
    return new Promise<void>((confirmed, abandoned) => waiting = { ...payment, confirmed, abandoned })
  }

  /** A refused code leaves the popup open for another. */
  async function isTaken(payment: NonNullable<typeof waiting>, smsCode: string) {
    try {
      await confirmQuickPayment({ smsCode, merOrderNo: payment.paycode })
      return true
    }
    catch (failure) {
      payment.wasRefused = true
      return isLost(failure) || isPaid(payment)
    }
  }

  async function confirmCommonView(smsCode: string) {
    const payment = waiting
    if (!payment || !smsCode || isAsking)
      return
    isAsking = true
    const taken = await isTaken(payment, smsCode)
    isAsking = false
    if (taken) {
      end(payment)
      payment.confirmed()
    }
  }

  return { commonViewParam, waitForCode, confirmCommonView, closeCommonView }
}
