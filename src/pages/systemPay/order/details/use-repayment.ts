import type { Order } from '@/common/api/orders'
import type { PayMode, PayResponse } from '@/common/api/pay'
import { ref } from 'vue'
import { getOrderDetail, repayOrder } from '@/common/api/orders'
import { getGoodsPayResult } from '@/common/api/pay'
import { $t } from '@/common/messages'
import { $goRedirectTo, $goTo } from '@/common/navigation'
import { orderStates } from '@/common/orders'
import { usePay } from '@/common/payment'
import { forgetPayment, rememberPayment } from '@/common/payment/unsettled'
import { isLost } from '@/common/request'
import { stored } from '@/common/storage'
import { $toastApp } from '@/common/utils/feedback'

/** Pays an order that was left unpaid. */
export function useRepayment(order: () => Order, reload: () => Promise<unknown>) {
  const isChoosing = ref(false)
  const pay = usePay({ fastBankCardCb: (mode, { bindCardId }) => repay(mode, { bindCardId }) })

  function repay(mode: PayMode, secrets: { password?: string, bindCardId?: string } = {}) {
    isChoosing.value = false // it waits beneath the list of bank cards
    return pay.payOnce(() => send(mode, secrets))
  }

  async function send(mode: PayMode, secrets: object) {
    const { orderId } = order()
    rememberPayment('unanswered') // should the app be closed now, the next start asks the shopper to look at his orders
    const answer: PayResponse = await repayOrder(orderId, { payId: mode.id, fromType: 'app', ...secrets }).catch(reason => reason)
    forgetPayment()
    if (isLost(answer))
      return lookAgain()
    if (stored.token.get()) // otherwise the login page is open
      await follow(mode, answer)
  }

  async function follow(mode: PayMode, answer: PayResponse) {
    try {
      await pay.systemPay({
        payType: mode.type,
        resolveData: answer,
        api: getGoodsPayResult,
        payParams: answer.data,
        payMoney: order().orderMoneyPay,
        successUrl: paycode => `order/success?type=4&id=${paycode}`,
        errorUrl: message => `order/error?msg=${encodeURIComponent(message)}`,
        orderUrl: 'order/index?type=1',
      })
    }
    catch (reason) {
      $goTo('/pages/order/error', { msg: (reason as { msg?: string })?.msg })
    }
  }

  /** Nobody answered. Whether money has moved, the order itself knows best. */
  async function lookAgain() {
    const now = await getOrderDetail(order().id).catch(() => undefined)
    if (now && now.data.receivingStatus !== orderStates.toPay && now.data.receivingStatus !== orderStates.closed)
      return $goRedirectTo('/pages/order/success', { type: 4, id: now.data.payId })
    $toastApp($t(now ? 'orders.stillUnpaid' : 'orders.unknown'))
    reload()
  }

  return { pay, isChoosing, repay }
}
