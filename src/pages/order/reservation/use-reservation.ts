import type { AppointmentOrder } from '@/common/api/reservations'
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
import { isLost } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'

/** The order that a reservation is paid and cancelled by. Nothing when the server refuses to show it. */
async function orderBeneath({ orderId }: AppointmentOrder) {
  try {
    return (await getOrderDetail(orderId)).data
  }
  catch (reason) {
    if (isLost(reason))
      throw reason
    skipToast(reason)
  }
}

/** A reservation; while it is unpaid, with what is known of a payment that was begun: nothing may be paid or cancelled without that. */
async function readReservation(id?: string): Promise<{ data?: AppointmentOrder & PayableOrder }> {
  const { data } = await getReservationOrderDetail({ id })
  const { payId, orderPayType } = (data && canCancel(data) && await orderBeneath(data)) || {}
  return { data: data && { ...data, orderMoneyPay: data.payMoney ?? undefined, payId, orderPayType } }
}

/** The reservation on screen, its payment and its cancellation. The opener may want either offered as soon as it is possible. */
export function useReservation({ id, pay, cancel }: { id?: string, pay?: string, cancel?: string }) {
  const read = () => readReservation(id)
  const { record: order, page, load } = useRecord(read, { when: 'asked' })
  const payment = useRepayment({ order: () => order.value, refresh: async () => order.value = (await read()).data, kind: 'reservation' })
  const showTransferProof = useTransferProof()
  const showProof = () => showTransferProof(order.value?.payId ?? '')

  const isAskingReason = ref(false)
  let wanted = pay ? 'pay' as const : cancel ? 'cancel' as const : undefined

  async function show() {
    await load()
    if (!wanted || !order.value || !canCancel(order.value))
      return
    if (wanted === 'cancel')
      isAskingReason.value = true
    else if (canPay(order.value))
      payment.choose()
    else if (waitsForReview(order.value))
      showProof()
    wanted = undefined
  }

  const [cancelReservation] = useSubmit(async () => {
    isAskingReason.value = false
    const { orderId } = order.value!
    const isCancelled = await mayCancel(payableOrder(order.value!))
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
    isPayable: computed(() => !!order.value && canPay(order.value)),
    isTransfer: computed(() => !!order.value && waitsForReview(order.value)),
    showProof,
  }
}
