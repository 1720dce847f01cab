import type { Ref } from 'vue'
import type { PagingOptions, RowOf } from './types'
import type { Page } from '@/common/request'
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
export function usePagingList<Query, Response extends Page<unknown>>(options: PagingOptions<Query, Response>) {
  const list = ref([]) as Ref<RowOf<Response>[]>

  return {
    list,
    ...usePaging(options, {
      count: () => list.value.length,
      clear: () => list.value = [],
      add: (page, from) => list.value.push(...page.slice(from).filter(Boolean)),
      shortPageEnds: true,
      updatesFrom: 1,
    }),
  }
}
