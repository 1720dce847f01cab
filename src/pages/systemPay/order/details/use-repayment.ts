import type { Order } from '@/common/api/orders'
import type { PayMode } from '@/common/api/pay'
import { ref } from 'vue'
import { repayOrder } from '@/common/api/orders'
import { $goTo } from '@/common/navigation'
import { usePayment } from '@/common/payment'

/** Pays an order that was left unpaid. */
export function useRepayment(order: () => Order | undefined) {
  const isChoosing = ref(false)

  const payment = usePayment({
    list: '/pages/order/index',
    subject: () => `order ${order()?.orderId}`,
    earlierPaycode: () => order()?.payId,
    amount: () => order()?.orderMoneyPay,
    request({ payword, ...fields }) {
      isChoosing.value = false // it waits beneath the list of bank cards
      return repayOrder(order()!.orderId, { ...fields, password: payword })
    },
    successUrl: paycode => `order/success?type=4&id=${encodeURIComponent(paycode)}`,
    orderUrl: 'order/index?type=1',
    onSent: outcome => outcome.state === 'refused' && !outcome.answer && $goTo('/pages/order/error', { msg: outcome.message }),
  })

  return { payment, isChoosing, repay: (mode: PayMode, payword?: string) => payment.payWith(mode, { payword }) }
}
