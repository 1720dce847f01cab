import { ref } from 'vue'
import { confirmQuickPayment } from '@/common/api/pay'
import { isLost } from '@/common/request'

/** A card payment waits for the code which the bank has sent to its user. */
export function useBankCode() {
  const isShown = ref(false)
  let merOrderNo = ''
  let wasSent = false
  let isSending = false
  let end: (wasSent: boolean) => void

  /** Resolves when the user is done, with whether the bank may have taken a code. */
  function askForCode(paycode: string) {
    merOrderNo = paycode
    wasSent = false
    isShown.value = true
    return new Promise<boolean>(resolve => end = resolve)
  }

  function close() {
    if (isSending)
      return // too late to call it off
    isShown.value = false
    end(wasSent)
  }

  /** A refused code leaves the popup open for another. */
  async function confirm(smsCode: string) {
    if (isSending)
      return
    isSending = wasSent = true
    const isTaken = await confirmQuickPayment({ smsCode, merOrderNo }).then(() => true, isLost)
    isSending = false
    if (isTaken)
      close()
  }

  return { isShown, askForCode, confirm, close }
}
