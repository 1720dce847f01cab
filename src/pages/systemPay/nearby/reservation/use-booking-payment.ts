import type { Booking } from '@/common/api/reservations'
import type { Amount } from '@/common/utils/money'
import { computed, ref } from 'vue'
import { getPayModeList } from '@/common/api/pay'
import { createAppointmentOrder } from '@/common/api/reservations'
import { useLoad } from '@/common/hooks/use-load'
import { usePayment } from '@/common/payment'
import { allPayChannels } from '@/common/payment/channels'
import { passes } from '@/common/utils/checks'
import { recordsOf } from '@/common/utils/records'

const list = 'order/reservation/index'

/** The way to pay, and the booking that it pays for. Once there may be a reservation, no tap makes another. */
export function useBookingPayment(booking: Partial<Booking>, amount: () => Amount) {
  const modes = useLoad(async () => {
    const { data } = await getPayModeList({ doType: '1', payType: `SYS,${allPayChannels}`, fromType: 'app', type: 2 })
    return recordsOf(data).length ? recordsOf(data) : undefined
  })
  const modeId = ref<string | number>()
  const mode = computed(() => {
    const list = recordsOf(modes.data.value)
    return modeId.value === undefined ? list.find(({ isDefault }) => isDefault === 'Y') ?? list.find(({ isDefault }) => isDefault) : list.find(({ id }) => id === modeId.value)
  })

  const isBooked = ref(false)
  const payment = usePayment({
    list: `/pages/${list}`,
    amount,
    alwaysPassword: true,
    request: fields => createAppointmentOrder({ ...booking, ...fields }),
    onSent: ({ state }) => isBooked.value = state === 'done',
    successUrl: paycode => `order/success?type=4&pageType=1&id=${encodeURIComponent(paycode)}`,
    orderUrl: list,
  })
  const mayExist = computed(() => isBooked.value || payment.isInDoubt)

  function submit() {
    if (payment.isPaying)
      return payment.resume()
    if (mayExist.value)
      return payment.toList()
    if (!passes([[mode.value, 'nearby.请选择支付方式']]))
      return
    return payment.pay(mode.value!)
  }

  return { modes: modes.data, modesBlock: modes.page, modeId, mode, payment, mayExist, submit }
}
