import type { GoodsActivity, GoodsItem } from '@/common/api/goods'
import { computed, shallowRef } from 'vue'
import { getGoodsActivityTitles } from '@/common/api/activities'
import { getGoodsList, getNearbyGoodsList } from '@/common/api/goods'
import { parseJson } from '@/common/utils/json'
import { recordsOf } from '@/common/utils/records'

/** Goods that were picked by hand. Their page keeps them as they were then: `refreshes` brings today's prices and activities. */
export function usePickedGoods(picked: GoodsItem[] | undefined, { isNearby, refreshes }: { isNearby: boolean, refreshes: boolean }) {
  const goods = shallowRef(recordsOf(picked))
  const activities = shallowRef(new Map<unknown, GoodsActivity | undefined>())

  const ids = goods.value.map(({ id }) => id).filter(Boolean).join()
  if (refreshes && ids) {
    const getList = isNearby ? getNearbyGoodsList : getGoodsList
    getList({ ids }).then(({ rows }) => goods.value = recordsOf(rows), () => {})
    getGoodsActivityTitles({ productIds: ids }).then(({ data }) => {
      activities.value = new Map(recordsOf(data).map(({ id, activity }) => [id, parseJson<GoodsActivity>(activity)]))
    }, () => {})
  }

  // Whichever response comes first
  return computed(() => goods.value.map(one => activities.value.has(one.id) ? { ...one, activity: activities.value.get(one.id) } : one))
}
