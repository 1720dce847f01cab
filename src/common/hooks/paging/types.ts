import type { MaybeRefOrGetter } from 'vue'

/** An api function that answers one page of a list. */
export type ListApi = (query: any) => Promise<any>

export type ListQuery<Api extends ListApi> = Partial<Parameters<Api>[0]>
export type ListAnswer<Api extends ListApi> = Awaited<ReturnType<Api>>

/** What stands at a dotted path of an answer; `any` where its type doesn't say. */
type ValueAt<Value, Path extends string>
  = Path extends `${infer Name}.${infer Rest}`
    ? Name extends keyof Value ? ValueAt<NonNullable<Value[Name]>, Rest> : any
    : Path extends keyof Value ? NonNullable<Value[Path]> : any

export type RowOf<Api extends ListApi, RowsPath extends string>
  = ValueAt<ListAnswer<Api>, RowsPath> extends readonly (infer Row)[] ? Row : any

/** What a list's footer has to say. */
export type ListStatus = 'more' | 'loading' | 'end' | 'failed'

export interface PagingOptions<Api extends ListApi, RowsPath extends string> {
  api: Api
  option?: {
    /** Filters of every request, read afresh each time. */
    params?: MaybeRefOrGetter<ListQuery<Api> | undefined>
    /** Sees every answer that counts: for sums and counters beside the rows. */
    responseInterception?: (answer: ListAnswer<Api>) => void
    /** Where the rows stand in the answer: "rows", "data.rows", … */
    responseKey?: RowsPath
    totalKey?: string
  }
  pageSize?: number
}
