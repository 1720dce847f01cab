import type { ReceivingAddress } from '@/common/api/address'
import type { Order, OrderDeputy } from '@/common/api/orders'
import { ref } from 'vue'
import { applyOrderRefund, cancelOrder, cancelOrderRefund, updateOrderAddress } from '@/common/api/orders'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goRedirectTo, $goTo } from '@/common/navigation'
import { canChangeAddress, orderStates as states } from '@/common/orders'
import { changeOrder } from '@/common/orders/changes'
import { mayCancel, payableOrder } from '@/common/payment'
import { isCode, isSet } from '@/common/utils/code'
import { $showModal, $toast } from '@/common/utils/feedback'

/** What a buyer changes about their order. */
export function useChanges(id: () => string, order: () => Order, reload: () => Promise<unknown>) {
  const isAsking = ref(false)
  /** What the reason is asked for. */
  const kind = ref<'cancel' | 'refund'>('cancel')

  function askReason(wanted: 'cancel' | 'refund') {
    kind.value = wanted
    isAsking.value = true
  }

  const [giveReason] = useSubmit(async (text: string) => {
    const { id: recordId, orderId } = order()
    const isCancel = kind.value === 'cancel'
    isAsking.value = false
    if (isCancel && !await mayCancel(payableOrder(order())))
      return reload()
    const hasChanged = isCancel
      ? await changeOrder(recordId, () => cancelOrder(orderId), ({ receivingStatus }) => isCode(receivingStatus, states.closed))
      : await changeOrder(recordId, () => applyOrderRefund(orderId, text), now => isCode(now.receivingStatus, states.refunding) || isSet(now.orderRefundStatus))
    if (hasChanged)
      $goRedirectTo('/pages/order/success', { type: isCancel ? 0 : 2, id: id() })
    else
      reload()
  }, { stays: true })

  /** What stays on the page says that it is done, and shows the order as it is now. */
  async function stay(hasChanged: boolean) {
    await reload()
    if (hasChanged)
      $toast($t('common.操作成功'))
  }

  const [withdrawRefund] = useSubmit(async () => {
    const { id: recordId, orderId } = order()
    await stay(await changeOrder(recordId, () => cancelOrderRefund(orderId), ({ receivingStatus }) => !isCode(receivingStatus, states.refunding)))
  }, { stays: true })

  const [sendElsewhere] = useSubmit(async ({ id: addressId }: ReceivingAddress) => {
    if (!canChangeAddress(order()) || !await $showModal({ title: $t('order.确定要更改收货地址') }))
      return
    const { id: orderId } = order()
    await stay(await changeOrder(orderId, () => updateOrderAddress({ orderId, addressId }), ({ updateAddressTime }) => !!updateAddressTime))
  }, { stays: true })

  return {
    isAsking,
    kind,
    askReason,
    giveReason,
    withdrawRefund,
    chooseAddress: () => $goTo('/pages/user/receivingAddress/index', { type: 1 }, { selectAddress: sendElsewhere }),
    /** A shipped line has a page of its own for that; anything else is refunded as a whole. */
    askRefund(deputyId?: OrderDeputy['deputyId'], lineId?: OrderDeputy['id']) {
      if (isCode(order().receivingStatus, states.toReceive))
        $goTo('/pages/order/refund/apply', { id: deputyId, goodsId: lineId, orderId: id() })
      else
        askReason('refund')
    },
  }
}
