import type { RepertoryQuery } from '@/common/api/warehouse'
import type { Amount } from '@/common/utils/money'
import { ref } from 'vue'
import { buyRepertory } from '@/common/api/warehouse'
import { usePayment } from '@/common/payment'
import { recordsPage } from '@/common/wallet/use-accounts'
import { orderPage, resultPage } from './order-pages'

/** Buys warehouse stock, once: when there is an order, it is paid on its own page. */
export function usePurchase(query: RepertoryQuery, amount: () => Amount) {
  const isChoosingMode = ref(false)
  const paycode = ref('')
  let account = 'yue'

  const payment = usePayment({
    // Without a response there is no order to open, and no list has it. No outside channel has run then, so only one of
    // the user's accounts can have paid: its records tell.
    list: () => paycode.value ? `/pages/${orderPage(paycode.value)}` : recordsPage(account),
    listButton: 'payment.viewRecords',
    amount,
    request(fields, mode) {
      account = mode.strategy || 'yue'
      isChoosingMode.value = false // it waits beneath the list of bank cards
      return buyRepertory(query, fields)
    },
    onSent: outcome => paycode.value = (outcome.state === 'done' && outcome.answer.paycode) || '',
    successUrl: code => resultPage(4, code),
    get orderUrl() {
      return paycode.value ? orderPage(paycode.value) : undefined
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
