import type { GoodsActivity, GoodsItem } from '@/common/api/goods'
import { computed } from 'vue'
import { getGoodsActivityTitles } from '@/common/api/activities'
import { getGoodsList, getNearbyGoodsList } from '@/common/api/goods'
import { useLoad, useRecord } from '@/common/hooks/use-load'
import { parseJson } from '@/common/utils/json'
import { recordsOf } from '@/common/utils/records'

/** Goods that were picked by hand. Their page keeps them as they were then; today's prices and activities follow. */
export function usePickedGoods(picked: GoodsItem[] | undefined, isNearby: boolean) {
  const stored = recordsOf(picked)
  const ids = stored.map(({ id }) => id).filter(Boolean).join()
  const when = ids ? 'now' : 'asked'

  const { data: present } = useLoad(() => (isNearby ? getNearbyGoodsList : getGoodsList)({ ids }), { when })
  const { record: titles } = useRecord(() => getGoodsActivityTitles({ productIds: ids }), { when })
  const activities = computed(() => new Map(recordsOf(titles.value).map(({ id, activity }) => [id, parseJson<GoodsActivity>(activity)])))

  // Whichever response comes first
  return computed(() => (present.value ? recordsOf(present.value.rows) : stored)
    .map(goods => activities.value.has(goods.id) ? { ...goods, activity: activities.value.get(goods.id) } : goods))
}
