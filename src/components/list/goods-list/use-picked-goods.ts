import type { GoodsActivity, GoodsItem } from '@/common/api/goods'
import { computed, shallowRef } from 'vue'
import { getGoodsActivityTitles } from '@/common/api/activities'
import { getGoodsList, getNearbyGoodsList } from '@/common/api/goods'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { parseJson } from '@/common/utils/json'
import { recordsOf } from '@/common/utils/records'

/** Goods that were picked by hand. Their page keeps them as they were then; today's prices and activities follow. */
export function usePickedGoods(picked: GoodsItem[] | undefined, isNearby: boolean) {
  const goods = shallowRef(recordsOf(picked))
  const activities = shallowRef(new Map<unknown, GoodsActivity | undefined>())

  const ids = goods.value.map(({ id }) => id).filter(Boolean).join()
  const retryOnReturn = useRetryOnReturn(refresh)

  function refresh() {
    const getList = isNearby ? getNearbyGoodsList : getGoodsList
    getList({ ids }).then(({ rows }) => goods.value = recordsOf(rows), retryOnReturn)
    getGoodsActivityTitles({ productIds: ids }).then(({ data }) => {
      activities.value = new Map(recordsOf(data).map(({ id, activity }) => [id, parseJson<GoodsActivity>(activity)]))
    }, retryOnReturn)
  }
  if (ids)
    refresh()

  // Whichever response comes first
  return computed(() => goods.value.map(one => activities.value.has(one.id) ? { ...one, activity: activities.value.get(one.id) } : one))
}
