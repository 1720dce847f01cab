import type { BillingForm } from './billing'
import { onShow } from '@dcloudio/uni-app'
import { onMounted, ref, shallowRef } from 'vue'
import { $back } from '@/common/navigation'
import { gatewayForm, readGatewayForm } from '@/common/payment/card-gateway'
import { userItem } from '@/common/storage'
import { billingForm } from './billing'

/** What the user typed last, by field. */
const typed = userItem<Record<string, string>>('billDate')

/** The form of the payment that waits, anew whenever the page is shown, and what its view reports. */
export function useBillingForm() {
  const billing = shallowRef<(BillingForm & { target: string, showing: number }) | null>(null)
  const isMissing = ref(false)
  let showing = 0

  // A phone shows the gateway in this page, under its bar. In a browser it would take the whole app's place
  let target = '_self'
  // #ifdef H5
  target = '_blank'
  // #endif

  function build() {
    const gateway = readGatewayForm(gatewayForm.get())
    isMissing.value = !gateway
    billing.value = gateway ? { ...billingForm(gateway, typed.get()), target, showing: ++showing } : null
  }

  onMounted(build)
  onShow(() => showing && build())

  return {
    billing,
    isMissing,
    remember: ({ name, value }: { name: string, value: string }) => typed.set({ ...typed.get(), [name]: value }),
    /** The pay page asks how it went. The form has to stay until the browser has read it. */
    onPosted: () => target === '_blank' && setTimeout($back),
  }
}
