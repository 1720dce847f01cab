import type { GoodsQuery } from '@/common/api/goods'
import type { FilterItem, SortDirection } from '@/components/goods/filter-card/types'
import { computed, ref, watch } from 'vue'
import { getGoodsList } from '@/common/api/goods'
import { getStoreGroupings } from '@/common/api/stores'
import { usePagingList } from '@/common/hooks/paging'
import { useRecord } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { recordsOf } from '@/common/utils/records'

export const sorts: FilterItem[] = [
  { text: 'common.综合', key: 'null' },
  { text: 'common.销量', key: 'stockSold', isSort: true },
  { text: 'common.价格', key: 'price', isSort: true },
  { text: 'store.新品', key: 'shelf_time' },
]

/** The server cannot pick out a store's sales: each of these lists all goods. `extra` is the option that shows it. */
const fixedEntries = [
  { id: 'allGoods', text: 'common.全部' },
  { id: 'miaosha', text: 'store.秒杀', extra: 1 },
  { id: 'pintuan', text: 'store.拼团', extra: 2 },
]

/** A store's goods, by the entry of its menu and the order that were chosen. */
export function useGoodsMenu(storeId: string, shows: (extra: number) => boolean) {
  const { record: shelves } = useRecord(() => getStoreGroupings({ storeId }))
  const menu = computed(() => [
    ...fixedEntries.filter(({ extra }) => !extra || shows(extra)).map(({ id, text }) => ({ id, name: $t(text), groupingId: '' })),
    ...recordsOf(shelves.value).map(({ id, name }) => ({ id, name, groupingId: id })),
  ])
  const menuIndex = ref(0)
  const order = ref<Pick<GoodsQuery, 'orderByColumn' | 'isAsc'>>({})

  const goods = usePagingList({
    api: getGoodsList,
    option: { params: () => ({ ...order.value, groupingId: menu.value[menuIndex.value]?.groupingId, storeId }) },
  })
  watch([menuIndex, order], goods.handleReset)

  function sort({ key }: FilterItem, direction: SortDirection) {
    order.value = { orderByColumn: key === 'null' ? '' : key as GoodsQuery['orderByColumn'], isAsc: key === 'shelf_time' ? 'desc' : direction || 'asc' }
  }

  return { menu, menuIndex, goods, sort }
}
