import type { PayMode } from '@/common/api/pay'
import { watch } from 'vue'
import { getDeviceOrderDetail, getDevicePayModeList, payDeviceOrder } from '@/common/api/machines'
import { useRecord } from '@/common/hooks/use-load'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { useBalances } from '@/common/machines/use-balances'
import { $back, $goRedirectTo } from '@/common/navigation'
import { usePayment } from '@/common/payment'
import { $showModal } from '@/common/utils/feedback'
import { withQuery } from '@/common/utils/query'

/** The order that a vending machine's code names, and its payment. */
export function useVendingOrder(id?: string) {
  const { record: order, failure, page } = useRecord(() => getDeviceOrderDetail(id), { when: 'shown' })
  const modes = useRecord(getDevicePayModeList, { when: 'asked' })
  const { reloadBalances } = useBalances()
  const isShown = usePageShown()
  const successUrl = () => withQuery('systemPay/device/success', { id })

  const payment = usePayment({
    // These orders have no list. Opened anew, this page tells whether the order was paid
    list: withQuery('/pages/systemPay/device/orderPay', { id }),
    subject: () => `vending order ${id}`,
    amount: () => order.value?.payTime ? undefined : order.value?.orderTotalMoney,
    request: ({ payId, payword, bindCardId }) => payDeviceOrder({ orderId: id, payId, payword, bindCardId }),
    successUrl,
    errorUrl: msg => withQuery('systemPay/device/error', { msg }),
  })

  const toReceipt = () => $goRedirectTo(`/pages/${successUrl()}`)

  watch(order, (loaded) => {
    if (loaded?.payTime && isShown.value && !payment.isPaying)
      return toReceipt()
    reloadBalances()
    if (loaded && !modes.record.value)
      modes.load()
  })

  watch(failure, async (text) => {
    if (!text || modes.record.value || !isShown.value)
      return
    await $showModal({ title: '出错啦~ 请重新扫码' })
    $back()
  })

  const pay = (mode?: PayMode) => order.value?.payTime ? toReceipt() : mode && payment.pay(mode)

  return { order, page, modes: modes.record, modesState: modes.page, payment, pay }
}
