import type { MaybeRef, MaybeRefOrGetter } from 'vue'
import type { Page } from '@/common/request'

export type RowOf<Response extends Page<unknown>> = Response['rows'][number]

/** The state that a list's footer shows. */
export type ListStatus = 'more' | 'loading' | 'end' | 'failed'

/** What the list frames need of a paged list. */
export interface Paging<Row> {
  list?: MaybeRef<Row[]>
  status: MaybeRef<ListStatus>
  isEmpty: MaybeRef<boolean>
  failure: MaybeRef<string>
  handleQueryPage: () => Promise<unknown>
  handleRefresh: () => Promise<unknown>
  handleUpdate: () => Promise<unknown>
}

export interface PagingOptions<Query, Response extends Page<unknown>> {
  /** Asks for one page. */
  api: (query: Query) => Promise<Response>
  option?: {
    /** Filters of every request, read afresh each time. */
    params?: MaybeRefOrGetter<Partial<Query> | undefined>
    /** Sees every response that counts: for sums and counters beside the rows. */
    responseInterception?: (response: Response) => void
  }
  pageSize?: number
}
