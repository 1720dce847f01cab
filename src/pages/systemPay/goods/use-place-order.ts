import type { Pricing } from './use-pricing'
import type { PayFields, PayMode, PayResponse } from '@/common/api/pay'
import type { PagePath } from '@/common/navigation'
import { onHide, onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { $t } from '@/common/messages'
import { usePayment } from '@/common/payment'
import { settings } from '@/common/settings'
import { isCode } from '@/common/utils/code'
import { $toastApp } from '@/common/utils/feedback'
import { decimal } from '@/common/utils/money'

/** The list of the ways to pay, with the chosen one. */
export interface PayChoice { payMode: PayMode[], payItem?: PayMode, getPaymodeList: () => void }

interface Sources {
  pricing: Pricing
  payChoice: () => PayChoice | undefined
  /** The key of the text that says what is still missing; nothing when the order can be made. */
  missing: () => string | undefined
  /** Makes the order as it was priced. Resolves with a refusal that the shopper is told on a page of its own, and rejects with one that they have been told. */
  create: (pay: PayFields) => Promise<PayResponse>
  /** Where a paid order leads. */
  successPage: (paycode: string) => PagePath
  /** A page around the checkout that wants to know how it went, and leads on itself. */
  host?: { paid: () => void, failed: (message: string) => void }
}

/** From the tap on "pay" to what became of the order. Once there may be an order, no tap makes another. */
export function usePlaceOrder({ pricing, payChoice, missing, create, successPage, host }: Sources) {
  const isPlaced = ref(false)
  /** There is no order, and its goods may have changed: they are priced anew when the user is back. */
  let wasRefused = false

  const toHost = host && {
    callBack: (result?: object) => result && host.paid(),
    onUnknown: host.failed,
    errorUrl(message: string) {
      host.failed(message)
      return '' as const
    },
  }

  const payment = usePayment({
    list: '/pages/order/index', // all orders: one that was paid from the balance is never among the unpaid
    amount: () => pricing.isPriced.value ? pricing.priced.value?.order.payMoney : undefined,
    request: create,
    ...toHost ?? { successUrl: successPage, orderUrl: 'order/index?type=1' },
    onSent(outcome) {
      isPlaced.value = outcome.state === 'done'
      if (outcome.state === 'refused' && !outcome.answer)
        pricing.priceAnew()
      else
        wasRefused = outcome.state === 'refused' || outcome.state === 'loggedOut'
    },
  })
  const mayExist = computed(() => isPlaced.value || payment.isInDoubt)

  /** Left in the middle of a payment: then the payment has the next word. */
  let leftSettling = false
  onHide(() => void (leftSettling = payment.isSettling))
  onShow(() => {
    if (wasRefused)
      pricing.priceAnew()
    else if (mayExist.value && !leftSettling && !host)
      payment.toList()
    wasRefused = false
  })

  /** Nothing is left to pay: no password of the shopper's is needed, only the word that app and server agreed on. */
  function placeForNothing() {
    const modes = payChoice()?.payMode ?? []
    const mode = modes.find(({ isDefault }) => isDefault === 'Y') ?? modes[0]
    if (!mode || !settings.zeroAmountPayWord)
      return $toastApp($t('order.平台暂未开放支付'))
    return payment.payWith({ ...mode, type: 'SYS' }, { payword: settings.zeroAmountPayWord })
  }

  function submit() {
    if (payment.isPaying)
      return payment.resume()
    if (mayExist.value)
      return payment.toList()
    if (pricing.state.value === 'failed')
      return void pricing.priceAnew()
    if (!pricing.isPriced.value)
      return
    const lack = missing()
    if (lack)
      return $toastApp($t(lack))
    const mode = payChoice()!.payItem!
    const isFree = decimal(payment.amount).eq(0) && !isCode(mode?.fastPayType, 2)
    return isFree ? placeForNothing() : payment.pay(mode)
  }

  return { payment, mayExist, submit }
}

export type PlaceOrder = ReturnType<typeof usePlaceOrder>
