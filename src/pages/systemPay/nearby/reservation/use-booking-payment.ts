import type { Booking } from '@/common/api/reservations'
import { computed, ref } from 'vue'
import { getPayModeList } from '@/common/api/pay'
import { createAppointmentOrder, previewAppointmentOrder } from '@/common/api/reservations'
import { useLoad, useRecord } from '@/common/hooks/use-load'
import { usePayment } from '@/common/payment'
import { allPayChannels } from '@/common/payment/channels'
import { passes } from '@/common/utils/checks'
import { recordsOf } from '@/common/utils/records'

const list = 'order/reservation/index'

/** A booking with its price, and the way to pay for it. */
export function useBookingPayment(booking: Partial<Booking>) {
  const { record: preview, page } = useRecord(() => previewAppointmentOrder(booking))
  const modes = useLoad(async () => {
    const { data } = await getPayModeList({ doType: '1', payType: `SYS,${allPayChannels}`, fromType: 'app', type: 2 })
    return recordsOf(data).length ? recordsOf(data) : undefined
  })
  const modeId = ref<string | number>()
  const mode = computed(() => {
    const offered = recordsOf(modes.data.value)
    if (modeId.value !== undefined)
      return offered.find(({ id }) => id === modeId.value)
    return offered.find(({ isDefault }) => isDefault === 'Y') ?? offered.find(({ isDefault }) => isDefault)
  })

  const payment = usePayment({
    status: 'goods',
    makesOrder: true,
    alwaysPassword: true,
    list: `/pages/${list}`,
    amount: () => preview.value?.payMoney,
    price: async () => (preview.value = (await previewAppointmentOrder(booking)).data)?.payMoney,
    request: fields => createAppointmentOrder({ ...booking, ...fields }),
    successUrl: paycode => `order/success?type=4&pageType=1&id=${encodeURIComponent(paycode)}`,
    orderUrl: list,
  })

  const submit = () => payment.onTap(() => passes([[mode.value, 'nearby.请选择支付方式']]) && payment.pay(mode.value!))

  return { preview, page, modes: modes.data, modesBlock: modes.page, modeId, mode, payment, submit }
}
