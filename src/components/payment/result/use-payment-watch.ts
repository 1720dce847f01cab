import type { OpenPayment } from '@/common/payment/open-payments'
import { onShow } from '@dcloudio/uni-app'
import { onScopeDispose, ref, watch } from 'vue'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { $goRedirectTo } from '@/common/navigation'
import { dropPayment, notePayment, openPayments, watchOver } from '@/common/payment/open-payments'
import { askUntilCertain } from '@/common/payment/status'
import { wait } from '@/common/utils/wait'

const maxPolls = 20
const pauseMs = 3000

/** Polls a payment whose result is unknown, for a minute, and again when the user is back or wants it. */
export function usePaymentWatch({ msg = '', state, paycode }: { msg?: string, state?: string, paycode?: string }) {
  // Its kind comes from storage, so that a link chooses neither the operation nor where it leads
  const known = openPayments().find(payment => !!paycode && payment.paycode === paycode)
  const payment: Partial<OpenPayment> = known ?? { list: '/pages/order/index', status: 'goods', paycode }
  const outcome = ref<{ state: 'pending' | 'unknown' | 'refused', message: string }>({
    state: state === 'pending' || state === 'unknown' ? state : 'refused',
    message: msg,
  })
  const isPaid = ref(false)
  const isAsking = ref(false)
  let isOpen = true
  const stopWatching = known && watchOver(known)
  onScopeDispose(() => {
    isOpen = false
    stopWatching?.()
  })

  const isShown = usePageShown()
  watch(() => isPaid.value && isShown.value, isDue => isDue && $goRedirectTo(payment.successPage ?? payment.list ?? '/pages/order/success?type=4'))

  const isUndecided = () => isOpen && !isPaid.value && outcome.value.state !== 'refused'

  async function ask() {
    const { state, message } = await askUntilCertain(payment)
    if (state === 'paid')
      isPaid.value = true
    else if (state !== 'loggedOut')
      outcome.value = { state, message }
    if (known && state === 'paid')
      dropPayment(known)
    else if (known && state === 'refused')
      notePayment(known, { isTold: true, isRefused: true })
  }

  async function watchPayment() {
    if (isAsking.value)
      return
    isAsking.value = true
    for (let poll = 0; poll < maxPolls && isUndecided(); poll++) {
      await ask()
      if (isUndecided())
        await wait(pauseMs)
    }
    isAsking.value = false
  }

  onShow(() => void watchPayment())
  return { payment, outcome, isAsking, watchPayment }
}
