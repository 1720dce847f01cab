import { reactive } from 'vue'
import { confirmQuickPayment } from '@/common/api/pay'
import { $t } from '@/common/messages'
import { isLost } from '@/common/request'

/** A card payment that waits for the code which the bank has sent. */
export function useSmsConfirmation() {
  const commonViewParam = reactive({ cardValidCodePopupShow: false })
  let waiting: { merOrderNo: string, confirmed: () => void, abandoned: (reason: object) => void } | undefined
  let isAsking = false

  function close() {
    commonViewParam.cardValidCodePopupShow = false
    waiting = undefined
  }

  /** Resolves once the bank has the code, and rejects when the shopper closes the popup. */
  function waitForCode(merOrderNo: string) {
    closeCommonView()
    commonViewParam.cardValidCodePopupShow = true
    return new Promise<void>((confirmed, abandoned) => waiting = { merOrderNo, confirmed, abandoned })
  }

  async function confirmCommonView(smsCode: string) {
    const payment = waiting
    if (!payment || !smsCode || isAsking)
      return
    isAsking = true
    try {
      await confirmQuickPayment({ smsCode, merOrderNo: payment.merOrderNo })
    }
    catch (failure) {
      if (!isLost(failure))
        return // a wrong code: the popup stays for another
    }
    finally {
      isAsking = false
    }
    if (waiting === payment)
      close()
    payment.confirmed()
  }

  function closeCommonView() {
    waiting?.abandoned({ msg: $t('payment.cancelled') })
    close()
  }

  return { commonViewParam, waitForCode, confirmCommonView, closeCommonView }
}
