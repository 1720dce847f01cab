import type { DrawPrice } from './use-draw-price'
import type { PayFields, PayMode } from '@/common/api/pay'
import { computed, ref } from 'vue'
import { payBeerOrder } from '@/common/api/beer'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { $t } from '@/common/messages'
import { usePayment } from '@/common/payment'
import { settings } from '@/common/settings'
import { passes } from '@/common/utils/checks'
import { $toastApp } from '@/common/utils/feedback'
import { decimal } from '@/common/utils/money'
import { withQuery } from '@/common/utils/query'

export const codeLength = 6

/** Like one of the user's accounts, a pickup code pays at once. */
const redeemMode: PayMode = { id: settings.beerRedeemPayId, type: 'SYS', name: '', icon: '' }

/** Pays a draw with money or with a pickup code. Both share one payment, so that neither can be sent after the other by accident. */
export function useDrawPayment(orderId: string | undefined, price: DrawPrice) {
  const isRedeeming = ref(false)
  const code = ref('')
  const isPricing = ref(false)
  const isShown = usePageShown()

  async function payWithMoney({ payId, payword, bindCardId }: PayFields) {
    const isCovered = decimal(price.current?.payMoney).eq(0)
    const response = await payBeerOrder({ orderId, payId, payword, bindCardId, discountStrategy: price.discountStrategy })
    return isCovered ? { ...response, state: 1 } : response // nothing is left for the mode's channel
  }

  const payment = usePayment({
    list: '/pages/tools/beerDevice/order',
    subject: () => `beer order ${orderId}`,
    amount: () => isRedeeming.value ? 0 : price.current?.payMoney,
    request: fields => isRedeeming.value ? payBeerOrder({ orderId, payId: fields.payId, verifyCode: code.value }) : payWithMoney(fields),
    successUrl: () => withQuery('systemPay/beerDevice/success', { id: orderId, type: isRedeeming.value ? 2 : undefined }),
    errorUrl: msg => withQuery('systemPay/beerDevice/error', { msg }),
  })

  /** Nothing on the page may be changed meanwhile. */
  const isBusy = computed(() => isPricing.value || payment.isPaying)

  async function pay(mode?: PayMode) {
    if (!mode || isPricing.value)
      return
    if (payment.isPaying)
      return payment.resume()
    if (payment.isInDoubt)
      return payment.toList()
    isPricing.value = true
    const isPriced = await price.confirm()
    isPricing.value = false
    if (!isShown.value)
      return
    if (isPriced)
      await payment.pay(mode)
    else
      $toastApp(price.failure || $t('machines.noPrice'))
  }

  async function redeem() {
    if (passes([[code.value, '请输入核销码'], [code.value.length >= codeLength, '核销码不正确']]))
      await payment.payWith(redeemMode)
  }

  return { payment, isBusy, isRedeeming, code, pay, redeem }
}
