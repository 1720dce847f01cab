import type { Ref } from 'vue'
import type { ListApi, PagingOptions, RowOf } from './types'
import { ref } from 'vue'
import { usePaging } from './use-paging'

/**
 * A list that the server hands out in pages.
 *
 * ```ts
 * const { list, isEmpty, status, handleQueryPage, handleRefresh } = usePagingList({
 *   api: getOrderList,
 *   option: { params: () => ({ status: tab.value }) },
 * })
 * onLoad(() => handleRefresh())
 * onReachBottom(() => handleQueryPage())
 * ```
 *
 * To keep several lists, one for each tab, wrap each in `reactive()`: then `orders.list` needs no `.value`.
 */
export function usePagingList<Api extends ListApi, const RowsPath extends string = 'rows'>(options: PagingOptions<Api, RowsPath>) {
  type Row = RowOf<Api, RowsPath>
  const list = ref([]) as Ref<Row[]>

  return {
    list,
    ...usePaging<Api, Row>(options, {
      count: () => list.value.length,
      clear: () => list.value = [],
      add: (page, from) => list.value.push(...page.slice(from)),
      shortPageEnds: true,
      keepsRowsWhenRefused: false,
      updatesFrom: 1,
    }),
  }
}
