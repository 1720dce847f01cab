import type { RepertoryQuery } from '@/common/api/warehouse'
import type { PagePath } from '@/common/navigation'
import type { Amount } from '@/common/utils/money'
import { ref } from 'vue'
import { buyRepertory } from '@/common/api/warehouse'
import { usePayment } from '@/common/payment'
import { orderPage, resultPage } from './leads'

/** Buys warehouse stock, once: when there is an order, it is paid on its own page. */
export function usePurchase(query: RepertoryQuery, amount: () => Amount) {
  const isChoosingMode = ref(false)
  const paycode = ref('')
  const placedPage = (): PagePath => paycode.value ? orderPage(paycode.value) : 'order/index'

  const payment = usePayment({
    list: () => `/pages/${placedPage()}`,
    amount,
    request(fields) {
      isChoosingMode.value = false // it waits beneath the list of bank cards
      return buyRepertory(query, fields)
    },
    onSent: outcome => paycode.value = (outcome.state === 'done' && outcome.answer.paycode) || '',
    successUrl: code => resultPage(4, code),
    get orderUrl() {
      return placedPage()
    },
  })

  const isPlaced = () => !!paycode.value || payment.isInDoubt

  function buy() {
    if (payment.isPaying)
      payment.resume()
    else if (isPlaced())
      payment.toList()
    else
      isChoosingMode.value = true
  }

  return { payment, isChoosingMode, isPlaced, buy }
}
