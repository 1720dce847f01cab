import type { Ref } from 'vue'
import type { Order } from '@/common/api/orders'
import { getOrderDetail, repayOrder } from '@/common/api/orders'
import { canPay } from '@/common/orders'
import { payableOrder, usePayment } from '@/common/payment'

/** Pays an order that was left unpaid. */
export function useRepayment(order: Ref<Order | undefined>) {
  const unpaidMoney = () => order.value && canPay(order.value) ? order.value.orderMoneyPay : undefined

  return usePayment({
    list: '/pages/order/index',
    paysFor: () => payableOrder(order.value!),
    amount: unpaidMoney,
    async price() {
      order.value = (await getOrderDetail(order.value!.id)).data
      return unpaidMoney()
    },
    request: ({ payword, ...fields }) => repayOrder(order.value!.orderId, { ...fields, password: payword }),
    successUrl: paycode => `order/success?type=4&id=${encodeURIComponent(paycode)}`,
    orderUrl: 'order/index?type=1',
  })
}
