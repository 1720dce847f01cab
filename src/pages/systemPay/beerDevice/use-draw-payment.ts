import type { DrawPrice } from './use-draw-price'
import type { PayFields, PayMode } from '@/common/api/pay'
import { onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { payBeerOrder } from '@/common/api/beer'
import { usePayment } from '@/common/payment'
import { settings } from '@/common/settings'
import { passes } from '@/common/utils/checks'
import { decimal, isAmount } from '@/common/utils/money'
import { withQuery } from '@/common/utils/query'

export const codeLength = 6

/** Like one of the user's accounts, a pickup code pays at once. */
const redeemMode: PayMode = { id: settings.beerRedeemPayId, type: 'SYS', name: '', icon: '' }

/** Pays a draw with money or with a pickup code. Both share one payment, so that neither can be sent after the other by accident. */
export function useDrawPayment(orderId: string | undefined, price: DrawPrice) {
  const isRedeeming = ref(false)
  const code = ref('')

  async function payWithMoney({ payId, payword, bindCardId }: PayFields) {
    const response = await payBeerOrder({ orderId, payId, payword, bindCardId, discountStrategy: price.discountStrategy })
    const isCovered = decimal(price.shown?.payMoney).eq(0) && !response.data
    return isCovered ? { ...response, state: 1 } : response // nothing is left for the mode's channel
  }

  const payment = usePayment({
    status: 'goods',
    list: '/pages/tools/beerDevice/order',
    paysFor: () => ({ subject: `beer order ${orderId}` }),
    amount: () => isRedeeming.value ? 0 : price.shown?.payMoney,
    price: async () => isRedeeming.value ? 0 : price.priceAgain(),
    request: fields => isRedeeming.value ? payBeerOrder({ orderId, payId: fields.payId, verifyCode: code.value }) : payWithMoney(fields),
    successUrl: () => withQuery('systemPay/beerDevice/success', { id: orderId, type: isRedeeming.value ? 2 : undefined }),
    errorUrl: msg => withQuery('systemPay/beerDevice/error', { msg }),
  })

  // The server has no price for a draw that is being paid
  onShow(() => void (payment.isPaying || price.load()))

  const pay = (mode?: PayMode) => mode && payment.onTap(async () => {
    if (isAmount(payment.amount))
      return payment.pay(mode)
    await price.load()
    passes([[isAmount(payment.amount), 'machines.noPrice']])
  })
  const redeem = () => payment.onTap(() =>
    passes([[code.value, '请输入核销码'], [code.value.length >= codeLength, '核销码不正确']]) && payment.payWith(redeemMode))

  return { payment, isRedeeming, code, pay, redeem }
}
