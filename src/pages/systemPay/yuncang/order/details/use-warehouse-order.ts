import { ref } from 'vue'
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
  const isChoosingMode = ref(false)

  const subject = () => `warehouse order ${order.value?.paycode}`

  const payment = usePayment({
    list: `/pages/${orderPage(id)}`,
    subject,
    earlierPaycode: () => order.value?.paycode,
    amount: () => order.value?.payMoney,
    request(fields) {
      isChoosingMode.value = false // it waits beneath the list of bank cards
      return repayRepertory({ ...fields, paycode: order.value!.paycode })
    },
    successUrl: () => resultPage(4, id),
  })

  const [cancel] = useSubmit(async () => {
    if (!await $showModal({ content: $t('yuncang.确定要取消订单吗') }))
      return false
    if (!await mayCancel({ subject: subject(), paycode: order.value!.paycode, status: 'goods' })) {
      await load()
      return false
    }
    if (await changeRecord(read, () => cancelRepertoryPay(order.value!.paycode), ({ state }) => !isCode(state, 0, 1)))
      return $goRedirectTo(`/pages/${resultPage(0, id)}`)
    await load()
    return false
  })

  return { order, page, payment, isChoosingMode, cancel }
}
