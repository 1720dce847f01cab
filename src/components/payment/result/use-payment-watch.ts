import type { PayOutcome } from '@/common/payment/poll'
import { onScopeDispose, ref } from 'vue'
import { getGoodsPayResult } from '@/common/api/pay'
import { outcomeOf, wait } from '@/common/payment/poll'

const patience = 20

/** Keeps asking for a payment that nobody knows the end of, for a minute, and again when the shopper wants. */
export function usePaymentWatch() {
  const outcome = ref<PayOutcome>({ state: 'refused', message: '' })
  const isAsking = ref(false)
  let isOpen = true
  onScopeDispose(() => isOpen = false)

  const isUndecided = () => isOpen && ['pending', 'unknown'].includes(outcome.value.state)

  async function watchPayment(paycode: string) {
    if (isAsking.value)
      return
    isAsking.value = true
    for (let i = 0; i < patience && isUndecided(); i++) {
      const found = await getGoodsPayResult(paycode).then(outcomeOf, outcomeOf)
      if (found.state !== 'loggedOut')
        outcome.value = found
      if (isUndecided())
        await wait(3000)
    }
    isAsking.value = false
  }

  return { outcome, isAsking, watchPayment }
}
