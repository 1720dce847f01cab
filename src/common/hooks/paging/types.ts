import type { MaybeRef, MaybeRefOrGetter } from 'vue'

/** An api function that returns one page of a list. */
export type ListApi = (query: any) => Promise<any>

export type ListQuery<Api extends ListApi> = Partial<Parameters<Api>[0]>
type ListResponse<Api extends ListApi> = Awaited<ReturnType<Api>>

/** The type at a dotted path of a response. */
type ValueAt<Value, Path extends string>
  = Path extends `${infer Name}.${infer Rest}`
    ? Name extends keyof Value ? ValueAt<NonNullable<Value[Name]>, Rest> : never
    : Path extends keyof Value ? NonNullable<Value[Path]> : never

/** The paths of a response that hold a list, two levels deep at most. */
type RowsPathOf<Api extends ListApi> = 0 extends 1 & ListResponse<Api> ? string : PathsToLists<ListResponse<Api>>

type ListNames<Value> = { [Name in keyof Value & string]-?: NonNullable<Value[Name]> extends readonly unknown[] ? Name : never }[keyof Value & string]
type PathsToLists<Value> = ListNames<Value> | { [Name in keyof Value & string]-?: `${Name}.${ListNames<NonNullable<Value[Name]>>}` }[keyof Value & string]

export type RowOf<Api extends ListApi, RowsPath extends string>
  = 0 extends 1 & ListResponse<Api> ? any : ValueAt<ListResponse<Api>, RowsPath> extends readonly (infer Row)[] ? Row : never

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

export interface PagingOptions<Api extends ListApi, RowsPath extends string> {
  api: Api
  option?: {
    /** Filters of every request, read afresh each time. */
    params?: MaybeRefOrGetter<ListQuery<Api> | undefined>
    /** Sees every response that counts: for sums and counters beside the rows. */
    responseInterception?: (response: ListResponse<Api>) => void
    /** The path of the rows in the response: "rows", "data.rows", … */
    responseKey?: RowsPath & RowsPathOf<Api>
    /** The path of the total: by default "total" beside the rows. */
    totalKey?: string
  }
  pageSize?: number
}
