import type { AppointmentOrder } from '@/common/api/reservations'
import { ref } from 'vue'
import { cancelOrder } from '@/common/api/orders'
import { getReservationOrderDetail } from '@/common/api/reservations'
import { isInState } from '@/common/booking'
import { hasChat, openStoreChat, useCustomerService } from '@/common/hooks/use-customer-service'
import { useRecord } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goRedirectTo, $goTo } from '@/common/navigation'
import { changeRecord } from '@/common/orders/changes'
import { $showModal } from '@/common/utils/feedback'

/** The reservation on screen, and its cancellation. With `cancel` the opener wants that offered as soon as it is possible. */
export function useReservation({ id, cancel }: { id?: string, cancel?: string }) {
  const read = () => getReservationOrderDetail({ id })
  const { record: order, page, load } = useRecord(read, { when: 'asked' })
  const isAskingReason = ref(false)
  let wantsToCancel = !!cancel

  async function show() {
    await load()
    if (wantsToCancel && String(order.value?.receivingStatus) === '0') {
      wantsToCancel = false
      isAskingReason.value = true
    }
  }

  const [cancelReservation] = useSubmit(async () => {
    isAskingReason.value = false
    if (await changeRecord(read, () => cancelOrder(order.value!.orderId), now => isInState(now, 'closed')))
      return $goRedirectTo('/pages/order/success', { type: 0, pageType: 1, id })
    load()
    return false
  })

  return { order, page, show, isAskingReason, cancelReservation }
}

/** The way to the seller, who alone can change a reservation: a chat, else whatever the store has. */
export function useSeller(order: () => AppointmentOrder | undefined) {
  const about = () => ({ gId: order()?.serviceId, sT: 2 })
  const { contact, canContact } = useCustomerService(() => order() ?? {}, about)

  function reachSeller() {
    if (hasChat)
      return openStoreChat(order()!, about())
    return canContact.value ? contact() : $goTo('/pages/nearby/store/info', { id: order()!.storeId })
  }

  async function askForChange() {
    if (await $showModal({ content: $t('booking.changeWithSeller'), confirmText: $t('order.联系卖家') }))
      reachSeller()
  }

  return { reachSeller, askForChange }
}
