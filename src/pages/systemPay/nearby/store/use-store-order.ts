import type { PickupTime } from '@/common/checkout'
import { computed, ref, shallowRef, watch } from 'vue'
import { createOfflineOrder, previewOfflineOrder, updateOfflineBasket } from '@/common/api/store-cart'
import { firstHour, isOffered } from '@/common/checkout/pickup-hours'
import { useDefaultAddress } from '@/common/hooks/use-default-address'
import { useLoad } from '@/common/hooks/use-load'
import { pickupSlotDays } from '@/common/nearby/pickup-slots'
import { useCountChanges } from '@/common/nearby/use-count-changes'
import { usePayment } from '@/common/payment'
import { passes } from '@/common/utils/checks'
import { $accAdd, sumOf } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'

export const ways = { delivery: 1, pickup: 2 }

/** A store's cart on its way to an order: how it reaches the user, what it costs, and its payment. */
export function useStoreOrder(storeId: string) {
  const way = ref(ways.pickup)
  const { address, addresses } = useDefaultAddress()
  const remark = ref('')

  const ask = () => previewOfflineOrder({ storeId, receivedId: address.value?.id })
  const { data: preview, page, load, isLoading, failure } = useLoad(ask)
  watch(address, load)

  const order = computed(() => recordsOf(preview.value?.data?.orderVos)[0] ?? {})
  const lines = computed(() => recordsOf(order.value.deputys))
  const { changes, change } = useCountChanges({ send: (skuId, basketCount) => updateOfflineBasket({ skuId, basketCount }), reload: load })

  const goodsTotal = computed(() => sumOf(lines.value.map(line => line.deputyMoneyPay)))
  const freight = computed(() => (way.value === ways.delivery && order.value.orderFreight) || 0)
  const subtotal = computed(() => $accAdd(goodsTotal.value, freight.value))
  const pricing = computed((): 'pricing' | 'failed' | 'priced' => {
    if (isLoading.value || changes.size)
      return 'pricing'
    return failure.value || subtotal.value === undefined ? 'failed' : 'priced'
  })

  const days = computed(() => pickupSlotDays(order.value, { today: preview.value?.today || new Date(), tomorrow: preview.value?.tomorrow }))
  const chosenTime = shallowRef<PickupTime>()
  const time = computed({
    get: () => chosenTime.value && isOffered(days.value, chosenTime.value) ? chosenTime.value : firstHour(days.value),
    set: chosen => chosenTime.value = chosen,
  })

  const payment = usePayment({
    status: 'goods',
    makesOrder: true,
    list: '/pages/order/index',
    amount: () => pricing.value === 'priced' ? subtotal.value : undefined,
    async price() {
      preview.value = await ask()
      return subtotal.value
    },
    request(pay) {
      const predictTime = way.value === ways.pickup && time.value ? `${time.value.date} ${time.value.hour}` : ''
      return createOfflineOrder({ ...pay, storeId, remark: remark.value, receivedId: address.value?.id, receivingType: way.value, predictTime })
    },
    successUrl: paycode => `order/success?type=4&id=${encodeURIComponent(paycode)}`,
    orderUrl: 'order/index?type=1',
  })

  const submit = () => payment.onTap(() => {
    if (pricing.value === 'failed')
      return load()
    if (pricing.value === 'priced' && passes([[way.value === ways.delivery || time.value, 'nearby.noSlot']]))
      payment.choose()
  })

  return { page, order, lines, change, way, address, addresses, remark, days, time, goodsTotal, freight, subtotal, pricing, payment, submit }
}
