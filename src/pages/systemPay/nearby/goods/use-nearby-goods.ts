import type { NearbyGoods } from '@/common/api/nearby-goods'
import { computed, ref, watch } from 'vue'
import { getNearbyStoreDetail, getStoreEvaluationList } from '@/common/api/nearby'
import { getNearbyGoodsDetail } from '@/common/api/nearby-goods'
import { getTimeCardOffers } from '@/common/api/time-cards'
import { isService } from '@/common/goods'
import { useLoad, useRecord } from '@/common/hooks/use-load'
import { isCode } from '@/common/utils/code'
import { recordsOf } from '@/common/utils/records'

const onSale = 3

/** A goods and what its store adds to it. Each part arrives by itself; one that fails leaves its block out. */
export function useNearbyGoods(id?: string) {
  const detail = useRecord<NearbyGoods>(async () => id ? getNearbyGoodsDetail({ id }) : {}, { when: 'asked' })
  const isOffSale = ref(false)
  watch(detail.record, record => isOffSale.value ||= !!record && !isCode(record.state, onSale), { flush: 'sync' })
  const goods = computed(() => isOffSale.value ? undefined : detail.record.value)

  const storeId = () => goods.value!.storeId!
  const store = useRecord(() => getNearbyStoreDetail(storeId()), { when: 'asked' })
  const evaluations = useLoad(() => getStoreEvaluationList({ pageNum: 1, pageSize: 1, storeId: storeId() }), { when: 'asked' })
  const offers = useRecord(() => getTimeCardOffers({ storeId: storeId() }), { when: 'asked' })

  // Whoever asked for the goods, be it the return of the network
  watch(goods, (found) => {
    if (!found?.storeId)
      return
    store.load()
    evaluations.load()
    if (isService(found)) // a time card pays for nothing else
      offers.load()
  })

  return {
    goods,
    store: store.record,
    evaluations: computed(() => recordsOf(evaluations.data.value?.rows)),
    offers: computed(() => recordsOf(offers.record.value)),
    isOffSale,
    page: detail.page,
    load: detail.load,
  }
}
