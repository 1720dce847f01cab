import type { PayableOrder } from '@/common/orders/use-repayment'
import { computed, ref } from 'vue'
import { cancelOrder, getOrderDetail } from '@/common/api/orders'
import { getReservationOrderDetail } from '@/common/api/reservations'
import { isInState } from '@/common/booking'
import { useRecord } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { $goRedirectTo } from '@/common/navigation'
import { canCancel, canPay, waitsForReview } from '@/common/orders'
import { changeRecord } from '@/common/orders/changes'
import { useRepayment, useTransferProof } from '@/common/orders/use-repayment'
import { mayCancel, payableOrder } from '@/common/payment'

/** The reservation on screen, its payment and its cancellation. The opener may want either offered as soon as it is possible. */
export function useReservation({ id, pay, cancel }: { id?: string, pay?: string, cancel?: string }) {
  const read = () => getReservationOrderDetail({ id })
  const { record: order, page, load } = useRecord(read, { when: 'asked' })
  /** The order beneath it knows how a payment was begun. */
  const beneath = useRecord(() => getOrderDetail(order.value!.orderId), { when: 'asked' })

  const payable = computed((): PayableOrder | undefined => order.value && {
    orderId: order.value.orderId,
    receivingStatus: order.value.receivingStatus,
    orderMoneyPay: order.value.payMoney ?? undefined,
    orderPayType: beneath.record.value?.orderPayType,
    payId: beneath.record.value?.payId,
  })
  const payment = useRepayment({ order: () => payable.value, refresh: async () => order.value = (await read()).data, kind: 'reservation' })
  const showTransferProof = useTransferProof()
  const showProof = () => showTransferProof(payable.value?.payId ?? '')

  const isAskingReason = ref(false)
  let wanted = pay ? 'pay' as const : cancel ? 'cancel' as const : undefined

  async function show() {
    await load()
    if (!order.value || !canCancel(order.value))
      return
    await beneath.load()
    if (wanted === 'cancel')
      isAskingReason.value = true
    else if (wanted && canPay(payable.value ?? {}))
      payment.choose()
    else if (wanted && waitsForReview(payable.value ?? {}))
      showProof()
    wanted = undefined
  }

  const [cancelReservation] = useSubmit(async () => {
    isAskingReason.value = false
    const { orderId } = order.value!
    const isCancelled = await mayCancel(payableOrder(payable.value!))
      && await changeRecord(read, () => cancelOrder(orderId), now => isInState(now, 'closed'))
    if (isCancelled)
      return $goRedirectTo('/pages/order/success', { type: 0, pageType: 1, id })
    show()
    return false
  })

  return {
    order,
    page,
    show,
    isAskingReason,
    cancelReservation,
    payment,
    /** Not before the order beneath it is known: a bank transfer may be under review. */
    isPayable: computed(() => beneath.state.value !== 'loading' && canPay(payable.value ?? {})),
    isTransfer: computed(() => waitsForReview(payable.value ?? {})),
    showProof,
  }
}
