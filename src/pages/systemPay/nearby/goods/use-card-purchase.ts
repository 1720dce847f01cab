import type { TimeCardOffer } from '@/common/api/time-cards'
import { computed, ref, shallowRef, watch } from 'vue'
import { buyTimeCard, getTimeCardOffers } from '@/common/api/time-cards'
import { usePayment } from '@/common/payment'
import { recordsOf } from '@/common/utils/records'

/** Sells a time card. The user stays with the goods that it pays for. */
export function useCardPurchase(list: () => TimeCardOffer[], storeId: string | number) {
  const offers = shallowRef(list())
  watch(list, given => offers.value = given)
  const chosenId = ref<TimeCardOffer['id']>()
  const chosen = computed(() => offers.value.find(({ id }) => id === chosenId.value))

  const payment = usePayment({
    status: 'goods',
    list: '/pages/user/timeCard/index',
    listButton: 'booking.myCards',
    paysFor: () => ({ subject: `time card ${chosenId.value}` }),
    amount: () => chosen.value?.price,
    async price() {
      offers.value = recordsOf((await getTimeCardOffers({ storeId })).data)
      return chosen.value?.price
    },
    request: fields => buyTimeCard({ ...fields, cardId: chosenId.value! }),
  })

  return { offers, chosenId, chosen, payment }
}
