import type { ListApi, ListQuery, ListStatus, PagingOptions } from './types'
import { computed, ref, toValue } from 'vue'
import { successCodes } from '@/common/constants'
import { failureText } from '@/common/utils/failure-text'

/** Where a list keeps its rows, and what it makes of them. */
interface RowStore<Row> {
  count: () => number
  clear: () => void
  /** Takes in the rows of a page, from a position on. */
  add: (page: Row[], from: number) => void
  /** Whether a page that isn't full is the last one. */
  shortPageEnds: boolean
  /** Whether a refresh that the server refused leaves the old rows. */
  keepsRowsWhenRefused: boolean
  /** With fewer rows than this, an update is a refresh. */
  updatesFrom: number
}

function valueAt(response: unknown, path: string) {
  return path.split('.').reduce<any>((value, name) => value?.[name], response)
}

/** What all paged lists do alike: one request at a time, and only the response to the latest request counts. */
export function usePaging<Api extends ListApi, Row, RowsPath extends string>(
  { api, option = {}, pageSize = 20 }: PagingOptions<Api, RowsPath>,
  store: RowStore<Row>,
) {
  type Query = ListQuery<Api>

  const rowsPath: string = option.responseKey ?? 'rows'
  const totalPath = option.totalKey ?? rowsPath.replace(/[^.]+$/, 'total')

  const showLoad = ref(false)
  const isGet = ref(true)
  const isBroken = ref(false)
  /** The last response brought no new row, whatever its total says: a list on screen would ask for ever. */
  const isStuck = ref(false)
  const failure = ref('')
  const isEmpty = computed(() => store.count() === 0)
  const failed = computed(() => isBroken.value && isEmpty.value)
  const status = computed<ListStatus>(() =>
    showLoad.value ? 'loading' : isBroken.value ? 'failed' : isGet.value && !isStuck.value ? 'more' : 'end')

  /** Requests are numbered: the response to an earlier one comes too late. */
  let latest = 0
  /** How many rows of the server's list were read. Which page is next, and what is new on it, follow from that. */
  let read = 0
  /** The rows on screen belong to an earlier query and go when the next response comes. */
  let isStale = false
  let waiting: (Query | undefined)[] = []

  /** Takes a response in; false when the server refused. */
  function take(response: any, start: number, size: number, replaces: boolean) {
    const isAccepted = successCodes.includes(response.code)
    if (replaces && (isAccepted || !store.keepsRowsWhenRefused)) {
      store.clear()
      read = 0
      isStale = false
      isGet.value = true
    }
    if (!isAccepted) {
      failure.value = failureText(response)
      return false
    }

    const page = valueAt(response, rowsPath) ?? []
    if (!Array.isArray(page))
      throw new TypeError(`A list's response has no rows at "${rowsPath}"`)
    const known = store.count()
    store.add(page, read - start)
    isStuck.value = store.count() === known
    read = Math.max(read, start + page.length)
    const isComplete = !page.length || store.count() === Number(valueAt(response, totalPath))
    isGet.value = !isComplete && !(store.shortPageEnds && page.length < size)
    return true
  }

  /** Asks for the next page or, to update them, for the first `held` rows once more. */
  async function ask(extra?: Query, held = 0): Promise<'responded' | 'lost' | 'outdated'> {
    const number = ++latest
    const size = held || pageSize
    const start = held ? 0 : read - read % size
    let outcome: 'responded' | 'lost' = 'responded'
    let isTaken = false
    showLoad.value = true
    try {
      const response = await api({ pageNum: start / size + 1, pageSize: size, ...toValue(option.params), ...extra })
      if (number !== latest)
        return 'outdated'
      option.responseInterception?.(response)
      isTaken = take(response, start, size, isStale || held > 0)
    }
    catch (reason) {
      if (number !== latest)
        return 'outdated'
      if (reason instanceof Error)
        console.error(reason)
      failure.value = failureText(reason)
      outcome = 'lost'
    }
    showLoad.value = false
    // An update that failed leaves the rows and the place in the list: nothing to try again there.
    isBroken.value = !isTaken && (!held || isEmpty.value)
    return outcome
  }

  async function askAndCatchUp(extra?: Query, held?: number) {
    let outcome = await ask(extra, held)
    if (outcome !== 'lost')
      return
    // Callers that arrived during the request get one attempt of their own.
    while (outcome !== 'outdated' && isGet.value && waiting.length)
      outcome = await ask(waiting.shift())
  }

  /** Ignores the requests in flight. */
  function dropRequests() {
    latest++
    showLoad.value = false
    waiting = []
  }

  function handleInit() {
    dropRequests()
    read = 0
    isStale = true
    isGet.value = true
    isBroken.value = isStuck.value = false
  }

  async function handleQueryPage(extra?: Query) {
    if (showLoad.value)
      waiting.push(extra)
    else if (isGet.value)
      await askAndCatchUp(extra)
  }

  async function handleRefresh(extra?: Query) {
    handleInit()
    await askAndCatchUp(extra)
  }

  async function handleReset() {
    store.clear()
    await handleRefresh()
  }

  async function handleUpdate(extra?: Query) {
    const held = store.count()
    if (held < store.updatesFrom)
      return handleRefresh(extra)
    dropRequests()
    await askAndCatchUp(extra, held)
  }

  function handleRemoved(count: number) {
    dropRequests()
    read = Math.max(0, read - count)
    if (isEmpty.value)
      handleQueryPage()
  }

  return {
    /** A request is under way. */
    showLoad,
    /** More pages may come. */
    isGet,
    isEmpty,
    /** The first page failed to load, so there is nothing to show: offer a retry. */
    failed,
    status,
    /** Why the latest request failed. */
    failure,
    /** Fetches the next page. `extra` fields count for this call only. */
    handleQueryPage,
    /** Starts over; the rows on screen stay until the next response. */
    handleInit,
    /** Starts over and fetches the first page: after a pull-down. */
    handleRefresh,
    /** The query has changed: the rows of the former one go at once, and the first page is fetched. */
    handleReset,
    /** Reads the rows on screen again and keeps the place in the list: after one of them changed. */
    handleUpdate,
    /** So many rows have left the screen and the server's list, whose later rows have moved up. */
    handleRemoved,
  }
}
