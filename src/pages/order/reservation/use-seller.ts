import type { AppointmentOrder } from '@/common/api/reservations'
import { hasChat, openStoreChat, useCustomerService } from '@/common/hooks/use-customer-service'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { $showModal } from '@/common/utils/feedback'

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
