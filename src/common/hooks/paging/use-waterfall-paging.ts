import type { Ref } from 'vue'
import type { PagingOptions, RowOf } from './types'
import type { Page } from '@/common/request'
import { ref } from 'vue'
import { usePaging } from './use-paging'

/** A paged list in two columns: the rows of each page go left and right in turn. Else it is like `usePagingList`. */
export function useWaterfallPaging<Query, Response extends Page<unknown>>(options: PagingOptions<Query, Response>) {
  const leftList = ref([]) as Ref<RowOf<Response>[]>
  const rightList = ref([]) as Ref<RowOf<Response>[]>

  const { handleInit: _, ...paging } = usePaging(options, {
    count: () => leftList.value.length + rightList.value.length,
    clear: () => {
      leftList.value = []
      rightList.value = []
    },
    add: (page, from) => page.slice(from).forEach((row, index) =>
      row && ((from + index) % 2 ? rightList : leftList).value.push(row)),
    shortPageEnds: false,
    updatesFrom: options.pageSize ?? 20,
  })
  return { leftList, rightList, ...paging }
}
