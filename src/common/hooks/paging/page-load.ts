/**
 * Merges one page into a list whose page sends its own requests, and says which page to ask next. A last page that was
 * only partly filled is requested again; of its response only what is new is added.
 */
export function $pageLoad<Row>(held: Row[] = [], rows: Row[] = [], pageNo = 1, pageSize = 10, keepsEqual = true) {
  const result = (loadStatus: boolean) => ({
    list: held,
    pageNo: rows.length === pageSize ? pageNo + 1 : pageNo,
    loadStatus,
  })

  if (!rows.length && keepsEqual)
    return result(false)

  if (held.length < pageSize) {
    if (held.length !== rows.length || !keepsEqual)
      held.splice(0, held.length, ...rows)
    return result(false)
  }

  const known = held.length % pageSize
  held.push(...rows.slice(known))
  return result(!known || known < rows.length)
}
