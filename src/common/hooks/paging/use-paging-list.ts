import type { Ref } from 'vue'
import type { ListApi, PagingOptions, RowOf } from './types'
import { ref } from 'vue'
import { usePaging } from './use-paging'

/**
 * A list that the server hands out in pages.
 *
 * ```ts
 * const orders = usePagingList({ api: getOrderList, option: { params: () => ({ status: status.value }) } })
 * watch(status, orders.handleReset)
 * ```
 *
 * `<PagedList :paging="orders">` draws it, and asks for its pages.
 */
export function usePagingList<Api extends ListApi, const RowsPath extends string = 'rows'>(options: PagingOptions<Api, RowsPath>) {
  type Row = RowOf<Api, RowsPath>
  const list = ref([]) as Ref<Row[]>

  return {
    list,
    ...usePaging<Api, Row, RowsPath>(options, {
      count: () => list.value.length,
      clear: () => list.value = [],
      add: (page, from) => list.value.push(...page.slice(from)),
      shortPageEnds: true,
      keepsRowsWhenRefused: false,
      updatesFrom: 1,
    }),
  }
}
