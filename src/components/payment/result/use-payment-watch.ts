import type { UnsettledPayment } from '@/common/payment/unsettled'
import { onScopeDispose, ref, watch } from 'vue'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { $goRedirectTo } from '@/common/navigation'
import { askForStatus, findUnsettled, forgetPayment } from '@/common/payment/unsettled'
import { wait } from '@/common/utils/wait'

const maxPolls = 20
const pauseMs = 3000

/** Polls a payment whose result is unknown, for a minute, and again when the user wants. */
export function usePaymentWatch({ msg = '', state, paycode }: { msg?: string, state?: string, paycode?: string }) {
  // Its kind comes from storage, so that a link chooses neither the operation nor where it leads
  const payment: UnsettledPayment = findUnsettled(kept => !!paycode && kept.paycode === paycode) ?? { subject: '', list: '/pages/order/index', status: 'goods', paycode }
  const outcome = ref<{ state: 'pending' | 'unknown' | 'refused', message: string }>({ state: state === 'pending' || state === 'unknown' ? state : 'refused', message: msg })
  const isPaid = ref(false)
  const isAsking = ref(false)
  let isOpen = true
  onScopeDispose(() => isOpen = false)

  const isShown = usePageShown()
  watch(() => isPaid.value && isShown.value, isDue => isDue && $goRedirectTo(payment.successPage ?? payment.list))

  const isUndecided = () => isOpen && !isPaid.value && outcome.value.state !== 'refused'

  async function watchPayment() {
    if (isAsking.value)
      return
    isAsking.value = true
    for (let i = 0; i < maxPolls && isUndecided(); i++) {
      const found = await askForStatus(payment)
      if (found.state === 'paid')
        isPaid.value = true
      else if (found.state !== 'loggedOut')
        outcome.value = { state: found.state, message: found.message }
      if (isUndecided())
        await wait(pauseMs)
      else if (isOpen)
        forgetPayment(payment.subject)
    }
    isAsking.value = false
  }

  watchPayment()
  return { payment, outcome, isAsking, watchPayment }
}
