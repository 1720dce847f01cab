import type { AppointmentService, Booking } from '@/common/api/reservations'
import type { TimeCard } from '@/common/api/time-cards'
import { computed, ref, watch } from 'vue'
import { getAppointmentService } from '@/common/api/reservations'
import { offeredTypes, serviceTypes } from '@/common/booking'
import { useDefaultAddress } from '@/common/hooks/use-default-address'
import { useRecord } from '@/common/hooks/use-load'
import { $goRedirectTo, $goTo } from '@/common/navigation'
import { passes } from '@/common/utils/checks'
import { useUsableCards } from './use-usable-cards'

export type BookedTime = Record<keyof Pick<Booking, 'classId' | 'staffId' | 'wordTime'>, string | number>

/** Everything of a booking but its time: where, with which card, and what the store should know. */
export function useBookingForm({ skuId, qty }: Partial<Booking>) {
  const { record: service, page } = useRecord<AppointmentService>(async () => skuId ? getAppointmentService(skuId) : {})
  const types = computed(() => offeredTypes(service.value?.appointmentType))
  const type = ref<number>()
  watch(types, ([first]) => type.value = first)
  const isAtHome = computed(() => type.value === serviceTypes.atHome)

  const { address, addresses } = useDefaultAddress()

  const cards = useUsableCards(skuId)
  const cardId = ref<TimeCard['id']>()
  const card = computed(() => cards.data.value?.find(({ id }) => String(id) === String(cardId.value)) ?? cards.data.value?.[0])
  const chooseCard = () =>
    $goTo('/pages/classify/reservation/cardList', { skuId, id: card.value?.id }, { updateCurrentCard: id => cardId.value = id || cardId.value })

  const remarks = ref('')

  function submit(time: BookedTime) {
    if (!passes([[!isAtHome.value || address.value, 'classify.请选择上门地址']]))
      return
    $goRedirectTo('/pages/systemPay/nearby/reservation/previewOrder', {
      ...time,
      qty,
      skuId,
      appointmentType: type.value,
      remarks: remarks.value,
      cardId: card.value?.id,
      receivedId: isAtHome.value ? address.value?.id : undefined,
    })
  }

  return { service, page, types, type, isAtHome, address, addresses, card, isSeekingCards: cards.isLoading, chooseCard, remarks, submit }
}
