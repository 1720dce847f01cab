import { cancelRepertoryPay, getRepertoryOrderDetail, repayRepertory } from '@/common/api/warehouse'
import { useRecord } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goRedirectTo } from '@/common/navigation'
import { changeRecord } from '@/common/orders/changes'
import { mayCancel, usePayment } from '@/common/payment'
import { isCode } from '@/common/utils/code'
import { $showModal } from '@/common/utils/feedback'
import { orderPage, resultPage } from '../../order-pages'

/** A warehouse order, which is paid or cancelled while it is unpaid. */
export function useWarehouseOrder(id: string) {
  const read = () => getRepertoryOrderDetail(id)
  const { record: order, page, load } = useRecord(read, { when: 'shown' })
  const payable = () => ({ subject: `warehouse order ${order.value?.paycode}`, paycode: order.value?.paycode, status: 'goods' as const })
  const unpaidMoney = () => isCode(order.value?.state, 0) ? order.value!.payMoney : undefined

  const payment = usePayment({
    status: 'goods',
    list: `/pages/${orderPage(id)}`,
    paysFor: payable,
    amount: unpaidMoney,
    async price() {
      order.value = (await read()).data
      return unpaidMoney()
    },
    request: fields => repayRepertory({ ...fields, paycode: order.value!.paycode }),
    successUrl: () => resultPage(4, id),
  })

  const [cancel] = useSubmit(async () => {
    if (!await $showModal({ content: $t('yuncang.确定要取消订单吗') }))
      return false
    if (await mayCancel(payable()) && await changeRecord(read, () => cancelRepertoryPay(order.value!.paycode), ({ state }) => !isCode(state, 0, 1)))
      return $goRedirectTo(`/pages/${resultPage(0, id)}`)
    await load()
    return false
  })

  return { order, page, payment, cancel }
}
