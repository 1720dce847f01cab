import type { PayMode } from '@/common/api/pay'
import { watch } from 'vue'
import { getDeviceOrderDetail, getDevicePayModeList, payDeviceOrder } from '@/common/api/machines'
import { useRecord } from '@/common/hooks/use-load'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { $back, $goRedirectTo } from '@/common/navigation'
import { usePayment } from '@/common/payment'
import { stored } from '@/common/storage'
import { $showModal } from '@/common/utils/feedback'
import { isAmount } from '@/common/utils/money'
import { withQuery } from '@/common/utils/query'
import { useAccounts } from '@/common/wallet/use-accounts'

/** The order that a vending machine's code names, and its payment. */
export function useVendingOrder(id?: string) {
  const { record: order, failure, page, load } = useRecord(() => getDeviceOrderDetail(id), { when: 'shown' })
  const modes = useRecord(getDevicePayModeList, { when: 'asked' })
  useAccounts() // the pay modes show their balances
  const isShown = usePageShown()
  const successUrl = () => withQuery('systemPay/device/success', { id })
  const unpaidMoney = () => order.value?.payTime ? undefined : order.value?.orderTotalMoney

  const payment = usePayment({
    status: 'goods',
    // These orders have no list. Opened anew, this page tells whether the order was paid
    list: withQuery('/pages/systemPay/device/orderPay', { id }),
    paysFor: () => ({ subject: `vending order ${id}` }),
    amount: unpaidMoney,
    async price() {
      order.value = (await getDeviceOrderDetail(id)).data ?? undefined
      return unpaidMoney()
    },
    request: ({ payId, payword, bindCardId }) => payDeviceOrder({ orderId: id, payId, payword, bindCardId }),
    successUrl,
    errorUrl: msg => withQuery('systemPay/device/error', { msg }),
  })

  watch(order, loaded => loaded && !modes.record.value && modes.load())
  watch(() => order.value?.payTime && isShown.value && !payment.isPaying, isPaid => isPaid && $goRedirectTo(`/pages/${successUrl()}`))

  watch(failure, async (text) => {
    if (!text || modes.record.value || !isShown.value || !stored.token.get()) // without a token the login page is open
      return
    await $showModal({ title: '出错啦~ 请重新扫码' })
    if (isShown.value)
      $back()
  })

  const pay = (mode?: PayMode) => mode && payment.onTap(() => isAmount(payment.amount) ? payment.pay(mode) : load())

  return { order, page, modes: modes.record, modesState: modes.page, payment, pay }
}
