import type { Ref } from 'vue'
import type { ListApi, PagingOptions, RowOf } from './types'
import { ref } from 'vue'
import { usePaging } from './use-paging'

/** A paged list in two columns: the rows of each page go left and right in turn. Else it is like `usePagingList`. */
export function useWaterfallPaging<Api extends ListApi, const RowsPath extends string = 'rows'>(options: PagingOptions<Api, RowsPath>) {
  type Row = RowOf<Api, RowsPath>
  const leftList = ref([]) as Ref<Row[]>
  const rightList = ref([]) as Ref<Row[]>

  const { handleInit: _, ...paging } = usePaging<Api, Row, RowsPath>(options, {
    count: () => leftList.value.length + rightList.value.length,
    clear: () => {
      leftList.value = []
      rightList.value = []
    },
    add: (page, from) => page.slice(from).forEach((row, index) =>
      ((from + index) % 2 ? rightList : leftList).value.push(row)),
    shortPageEnds: false,
    keepsRowsWhenRefused: true,
    updatesFrom: options.pageSize ?? 20,
  })
  return { leftList, rightList, ...paging }
}
