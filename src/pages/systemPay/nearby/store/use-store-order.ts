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
  const address = useDefaultAddress()
  const remark = ref('')
  const isChoosing = ref(false)
  /** The cart has become an order: whatever its payment does, there is no second one. */
  const isPlaced = ref(false)

  const { data: preview, page, load, isLoading, failure } = useLoad(() => previewOfflineOrder({ storeId, receivedId: address.value?.id }))
  watch(address, load)

  const order = computed(() => recordsOf(preview.value?.data?.orderVos)[0] ?? {})
  const lines = computed(() => recordsOf(order.value.deputys))
  const { changes, change } = useCountChanges({ send: (skuId, basketCount) => updateOfflineBasket({ skuId, basketCount }), reload: load })

  const goodsTotal = computed(() => sumOf(lines.value.map(line => line.deputyMoneyPay)))
  const freight = computed(() => (way.value === ways.delivery && order.value.orderFreight) || 0)
  const subtotal = computed(() => $accAdd(goodsTotal.value, freight.value))
  const pricing = computed(() => isLoading.value || changes.size ? 'pricing' as const : failure.value || subtotal.value === undefined ? 'failed' as const : 'priced' as const)

  const days = computed(() => pickupSlotDays(order.value, { today: preview.value?.today || new Date(), tomorrow: preview.value?.tomorrow }))
  const chosenTime = shallowRef<PickupTime>()
  const time = computed({
    get: () => chosenTime.value && isOffered(days.value, chosenTime.value) ? chosenTime.value : firstHour(days.value),
    set: chosen => chosenTime.value = chosen,
  })

  const payment = usePayment({
    list: '/pages/order/index',
    amount: () => pricing.value === 'priced' && !isPlaced.value ? subtotal.value : undefined,
    request(pay) {
      isChoosing.value = false // it waits beneath the list of bank cards
      const predictTime = way.value === ways.pickup && time.value ? `${time.value.date} ${time.value.hour}` : ''
      return createOfflineOrder({ ...pay, storeId, remark: remark.value, receivedId: address.value?.id, receivingType: way.value, predictTime })
    },
    onSent({ state }) {
      isPlaced.value = state === 'done' || state === 'unknown'
      if (state === 'refused')
        load() // the stock or the hour may have moved on
    },
    successUrl: paycode => `order/success?type=4&id=${encodeURIComponent(paycode)}`,
    orderUrl: 'order/index?type=1',
  })

  function submit() {
    if (payment.isPaying)
      payment.resume()
    else if (isPlaced.value)
      payment.toList()
    else if (pricing.value === 'failed')
      load()
    else if (pricing.value === 'priced')
      isChoosing.value = passes([[way.value === ways.delivery || time.value, 'nearby.noSlot']])
  }

  return { page, order, lines, change, way, address, remark, days, time, goodsTotal, freight, subtotal, pricing, isChoosing, isPlaced, payment, submit }
}
