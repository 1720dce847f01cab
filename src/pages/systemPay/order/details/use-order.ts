import type { Travel } from '@/common/api/orders'
import { computed, watch } from 'vue'
import { getExpressInfo, getOrderDetail } from '@/common/api/orders'
import { useRecord } from '@/common/hooks/use-load'
import { isCode } from '@/common/utils/code'
import { recordsOf } from '@/common/utils/records'

/** The order on screen, with the way of its parcel. */
export function useOrder(id: string) {
  const { record: order, page, load } = useRecord(() => getOrderDetail(id), { when: 'asked' })
  const express = useRecord(() => getExpressInfo(order.value!.orderId), { when: 'asked' })
  watch(order, now => isCode(now?.expressType, 1) && now?.expressNumber && express.load())

  const travel = computed((): Travel => {
    const known = express.record.value?.travel
    return { ...known, list: recordsOf(known?.list) }
  })

  return { order, travel, page, load }
}
