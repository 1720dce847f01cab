import type { resultPages } from './result-navigation'
import type { PayResponse } from '@/common/api/pay'
import { computed, ref } from 'vue'
import { $t } from '@/common/messages'
import { stored } from '@/common/storage'
import { $showModal } from '@/common/utils/feedback'
import { settlePayment } from './poll'
import { useReturn } from './use-return'

/** A payment that the server has accepted. */
export interface AcceptedPayment {
  paycode: string
  /** Asks for its status; absent on pages that need none. */
  ask?: () => Promise<PayResponse>
  results: ReturnType<typeof resultPages>
}

export const showMask = () => uni.showLoading({ title: 'loading...', mask: true })

/** Finds out what became of a payment that may have been made outside the app, and leads there. */
export function useSettlement() {
  const payLoading = ref(false)
  const { waiting, onReturn, comeBack, comeBackUnlessLeft } = useReturn()

  async function settle(payment: AcceptedPayment) {
    const { ask, results } = payment
    if (!ask)
      return
    payLoading.value = true
    const outcome = await settlePayment(ask)
    payLoading.value = false
    if (outcome.state === 'paid')
      results.toSuccess(outcome.answer)
    else if (outcome.state === 'loggedOut')
      onReturn(() => stored.token.get() && settle(payment)) // from the login page
    else
      results.toError(outcome)
  }

  async function askShopper(payment: AcceptedPayment) {
    uni.hideLoading() // in a browser the mask may lie over the dialog
    if (await $showModal({ content: $t('classify.是否支付成功') }))
      settle(payment)
    else
      payment.results.remember({ isTold: true })
  }

  const askOnReturn = (payment: AcceptedPayment) => onReturn(() => askShopper(payment))

  /** The mask stays until the shopper is back to say how it went. */
  async function settleOutside(payment: AcceptedPayment, open: () => Promise<boolean>) {
    showMask()
    askOnReturn(payment)
    if (await open())
      return comeBackUnlessLeft(3000)
    onReturn()
    uni.hideLoading()
    payment.results.toOrder('unopened')
  }

  return {
    payLoading,
    isSettling: computed(() => payLoading.value || !!waiting.value),
    settle,
    settleOutside,
    askOnReturn,
    /** For a shopper who switches to the other app by hand. */
    settleOnReturn: (payment: AcceptedPayment) => void setTimeout(() => askOnReturn(payment), 1500),
    /** Asks now how it went, if the shopper was expected back. */
    comeBack,
  }
}
