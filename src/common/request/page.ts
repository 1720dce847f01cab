/** One page of a list. */
export interface Page<Row> {
  rows: Row[]
  /** How many rows the whole list has; some servers leave it out. */
  total?: number
}

interface Place { rows?: unknown, list?: unknown, total?: unknown }

/** The rows of a response stand beside its code, in its `data`, or are the `data` itself. The total stands beside them. */
export function pageOf<Row>(response: Place & { data?: unknown }): Page<Row> {
  const data = response.data as Place | null | undefined
  const place: Place = response.rows || !data ? response : Array.isArray(data) ? { rows: data, total: response.total } : data
  const rows = place.rows ?? place.list ?? []
  if (!Array.isArray(rows))
    throw new TypeError('A list\'s response has no rows')
  const total = place.total ?? response.total
  return { rows, total: total === undefined || total === null ? undefined : Number(total) }
}
