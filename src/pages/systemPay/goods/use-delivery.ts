import type { Priced } from './use-pricing'
import type { OrderGroup, SelfPickupPoint } from '@/common/api/checkout'
import type { DeliverySlot, PickupTime } from '@/common/checkout'
import { computed, reactive } from 'vue'
import { getSelfPickupPoints } from '@/common/api/checkout'
import { deliveryDays, firstHour, firstSlot, isByCourier, isOffered, keepSlot, pickupDays, readConfig, splitLines, ways } from '@/common/checkout'
import { useNow } from '@/common/hooks/use-now'
import { useUserLocation } from '@/common/utils/map'

/** When each store's couriers come, or where and when the shopper collects. What they have not chosen is the first that is offered. */
export function useDelivery(priced: () => Priced | undefined) {
  const now = useNow()
  /** What is offered changes with the minute, not with the second. */
  const minute = computed(() => Math.floor(now.value / 60_000))
  const present = () => new Date(minute.value * 60_000)

  const chosenSlots = reactive<Record<string, DeliverySlot>>({})
  const chosenTimes = reactive<Record<string, PickupTime>>({})
  const points = reactive<Record<string, SelfPickupPoint>>({})

  const groups = computed(() => (priced()?.order.orderVos ?? []).filter(group => splitLines(group, priced()!.way).buyable.length))
  const byStore = <Value>(of: (group: OrderGroup) => Value) => Object.fromEntries(groups.value.map(group => [group.storeId, of(group)]))

  const courierDays = computed(() => isByCourier(priced()?.way ?? 0) ? byStore(({ fig }) => deliveryDays(readConfig(fig), present())) : {})

  /** An hour that has passed since it was chosen leaves a gap: the shopper has to know. */
  const slots = computed(() => Object.fromEntries(Object.entries(courierDays.value).map(([storeId, days]) => {
    const chosen = chosenSlots[storeId]
    return [storeId, chosen ? keepSlot(days, chosen) : firstSlot(days)]
  })))

  const pickups = computed(() => priced()?.way === ways.selfPickup
    ? byStore(({ storeId }) => {
        const days = pickupDays(points[storeId]?.businessHours, present())
        const chosen = chosenTimes[storeId]
        return { point: points[storeId], days, time: chosen ? [chosen].find(time => isOffered(days, time)) : firstHour(days) }
      })
    : {})

  const { latitude, longitude, getUserLocation } = useUserLocation()

  /** Gives each store the counter that is nearest to the shopper. */
  async function findPoints() {
    const stores = groups.value.map(({ storeId }) => storeId).filter(storeId => !points[storeId])
    if (!stores.length)
      return
    await getUserLocation()
    await Promise.all(stores.map(async (storeId) => {
      const { data } = await getSelfPickupPoints({ storeId, location: `${longitude.value},${latitude.value}` }).catch(() => ({ data: undefined }))
      if (data?.length)
        points[storeId] ??= data[0]
    }))
  }

  return {
    courierDays,
    slots,
    pickups,
    findPoints,
    chooseSlot: (storeId: OrderGroup['storeId'], slot: DeliverySlot) => void (chosenSlots[storeId] = slot),
    chooseTime: (storeId: OrderGroup['storeId'], time: PickupTime) => void (chosenTimes[storeId] = time),
    choosePoint: (point: SelfPickupPoint) => void (points[point.storeId] = point),
  }
}
