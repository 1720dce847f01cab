import { getGoodsPayResult } from '@/common/api/pay'
import { $t, messagesReady } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { $showModal } from '@/common/utils/feedback'
import { outcomeOf } from './poll'

const storageKey = 'unsettledPayment'

/** Phones close an app while its user pays in another. What was being paid has to outlive that. */
export const rememberPayment = (paycode: string) => uni.setStorageSync(storageKey, paycode)

export const forgetPayment = () => uni.removeStorageSync(storageKey)

let hasLooked = false

/** Tells, once after a start, what became of a payment that the last run did not see the end of. */
export async function recallPayment() {
  if (hasLooked)
    return
  hasLooked = true
  const paycode: string = uni.getStorageSync(storageKey)
  if (!paycode || !uni.getStorageSync('token'))
    return
  forgetPayment()
  const { state } = await getGoodsPayResult(paycode).then(outcomeOf, outcomeOf)
  await messagesReady
  const content = $t(state === 'paid' ? 'payment.paidMeanwhile' : 'payment.leftOpen')
  if (await $showModal({ content, confirmText: $t('order.查看订单'), cancelText: $t('payment.later') }))
    $goTo('/pages/order/index')
}
