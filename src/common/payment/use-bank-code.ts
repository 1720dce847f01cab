import type { OpenPayment } from './open-payments'
import { ref } from 'vue'
import { confirmQuickPayment } from '@/common/api/pay'
import { isLost } from '@/common/request'
import { notePayment } from './open-payments'

/** What became of the codes that a user typed. "taken": nobody has refused the last one. */
type CodeEnd = 'taken' | 'refused' | 'none'

/** A card payment waits for the code which the bank has sent to its user. */
export function useBankCode() {
  const isShown = ref(false)
  let payment: OpenPayment
  let isSending = false
  let codes: CodeEnd
  let end: (codes: CodeEnd) => void

  /** Resolves when the user is done. A phone may close the app while they look for the code: nothing is on its way before they send one. */
  function askForCode(accepted: OpenPayment) {
    payment = accepted
    notePayment(payment, { isGivenUp: true, isTold: true })
    codes = 'none'
    isShown.value = true
    return new Promise<CodeEnd>(resolve => end = resolve)
  }

  function close() {
    if (isSending)
      return // too late to call it off
    isShown.value = false
    end(codes)
  }

  /** A refused code leaves the popup open for another. */
  async function confirm(smsCode: string) {
    if (isSending)
      return
    isSending = true
    notePayment(payment, { isGivenUp: false, isTold: false })
    codes = await confirmQuickPayment({ smsCode, merOrderNo: payment.paycode ?? '' }).then(() => true, isLost) ? 'taken' : 'refused'
    isSending = false
    if (codes === 'taken')
      close()
  }

  return { isShown, askForCode, confirm, close }
}
