import type { TimeCardOffer } from '@/common/api/time-cards'
import { ref } from 'vue'
import { buyTimeCard } from '@/common/api/time-cards'
import { $t } from '@/common/messages'
import { usePayment } from '@/common/payment'
import { $toastApp } from '@/common/utils/feedback'

/** Sells the chosen time card. However that ends, the user stays with the goods, and is told. */
export function useCardPurchase(offer: () => TimeCardOffer | undefined) {
  const isChoosingMode = ref(false)
  let message = ''

  const payment = usePayment({
    list: '/pages/user/timeCard/index',
    listButton: 'booking.myCards',
    subject: () => `time card ${offer()?.id}`,
    amount: () => offer()?.price,
    request(fields) {
      isChoosingMode.value = false // it waits beneath the list of bank cards
      return buyTimeCard({ ...fields, cardId: offer()!.id })
    },
    onSent: outcome => message = outcome.state === 'done' ? outcome.answer.msg : '',
    callBack: paid => paid && $toastApp(message || $t('order.支付成功')),
    errorUrl(text) {
      $toastApp(text || $t('payment.refused'))
      return ''
    },
  })

  return { payment, isChoosingMode }
}
