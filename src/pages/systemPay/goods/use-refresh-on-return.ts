import type { Ref } from 'vue'
import type { PayChoice, PlaceOrder } from './use-place-order'
import type { Pricing } from './use-pricing'
import { onShow } from '@dcloudio/uni-app'
import { onScopeDispose } from 'vue'

interface Checkout {
  address: Ref<object | undefined>
  pricing: Pricing
  placeOrder: PlaceOrder
  payChoice: () => PayChoice | undefined
  /** Finds the address, and the price. */
  start: () => void
  /** Looks at the address again. */
  refresh: () => void
}

/** Asks again for whatever is missing when the shopper is back: from the login page, or from their addresses. */
export function useRefreshOnReturn(started: Promise<unknown>, { address, pricing, placeOrder, payChoice, start, refresh }: Checkout) {
  let hasStarted = false
  let isGone = false // a page that a checkout only stands in may have taken it away
  started.finally(() => hasStarted = true)
  onScopeDispose(() => void (isGone = true))
  onShow(() => {
    if (!hasStarted || isGone || placeOrder.payment.isPaying || placeOrder.payment.isPlaced)
      return // an order that is made has its price, and its goods may have left the cart
    if (!address.value)
      start()
    else if (pricing.state.value === 'failed')
      pricing.priceAnew()
    else
      refresh()
    if (!payChoice()?.payMode.length)
      payChoice()?.getPaymodeList()
  })
}
