import type { Order, Travel } from '@/common/api/orders'
import { computed, ref } from 'vue'
import { getExpressInfo, getOrderDetail } from '@/common/api/orders'

/** The order on screen, read afresh whenever the page is shown, with the way of its parcel. */
export function useOrder(id: () => string) {
  const order = ref<Order>()
  const travel = ref<Travel>({})
  const hasFailed = ref(false)
  let latest = 0

  async function load() {
    const number = ++latest
    const answer = await getOrderDetail(id()).catch(() => undefined)
    if (number !== latest)
      return
    hasFailed.value = !answer?.data
    if (!answer?.data)
      return
    order.value = answer.data
    trace(answer.data, number)
  }

  async function trace({ orderId, expressType, expressNumber }: Order, number: number) {
    if (Number(expressType) !== 1 || !expressNumber)
      return
    const answer = await getExpressInfo(orderId).catch(() => undefined)
    if (number === latest && answer)
      travel.value = answer.data?.travel ?? {}
  }

  return {
    order,
    travel,
    load,
    state: computed(() => order.value ? 'ready' : hasFailed.value ? 'failed' : 'loading'),
  }
}
