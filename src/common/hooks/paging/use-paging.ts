import type { ListStatus, PagingOptions, RowOf } from './types'
import type { Page } from '@/common/request'
import { computed, ref, toValue } from 'vue'
import { skipToast } from '@/common/request/interceptors'
import { failureText } from '@/common/utils/failure-text'
import { retryAfterLogin } from '../retry-after-login'
import { useRetryOnReturn } from '../use-retry-on-return'

/** Where a list keeps its rows, and what it makes of them. */
interface RowStore<Row> {
  count: () => number
  clear: () => void
  /** Takes in the rows of a page from a position on, without the gaps that a server may leave. */
  add: (page: Row[], from: number) => void
  /** Whether a page that isn't full is the last one. */
  shortPageEnds: boolean
  /** With fewer rows than this, an update is a refresh. */
  updatesFrom: number
}

/** What all paged lists do alike: one request at a time, and only the response to the latest request counts. */
export function usePaging<Query, Response extends Page<unknown>>(
  { api, option = {}, pageSize = 20 }: PagingOptions<Query, Response>,
  store: RowStore<RowOf<Response>>,
) {
  const showLoad = ref(false)
  const isGet = ref(true)
  const isBroken = ref(false)
  /** The last response brought no new row, whatever its total says: a list on screen would ask for ever. */
  const isStuck = ref(false)
  const failure = ref('')
  const total = ref<number>()
  const isEmpty = computed(() => store.count() === 0)
  const failed = computed(() => isBroken.value && isEmpty.value)
  const status = computed<ListStatus>(() =>
    showLoad.value ? 'loading' : isBroken.value ? 'failed' : isGet.value && !isStuck.value ? 'more' : 'end')

  const retryOnReturn = useRetryOnReturn(() => status.value === 'failed', () => handleQueryPage())
  retryAfterLogin(() => isBroken.value, () => handleQueryPage())

  /** Requests are numbered: the response to an earlier one comes too late. */
  let latest = 0
  /** How many rows of the server's list were read. Which page is next, and what is new on it, follow from that. */
  let read = 0
  /** The rows on screen belong to an earlier query and go when the next response comes. */
  let isStale = false
  let waiting: (Partial<Query> | undefined)[] = []

  /** Takes in a page that begins at row `start` of the server's list. */
  function take({ rows, total: counted }: Page<RowOf<Response>>, start: number, size: number, replaces: boolean) {
    if (replaces) {
      store.clear()
      read = 0
      isStale = false
      isGet.value = true
    }
    const known = store.count()
    store.add(rows, read - start)
    isStuck.value = store.count() === known
    read = Math.max(read, start + rows.length)
    const isComplete = !rows.length || read === counted
    isGet.value = !isComplete && !(store.shortPageEnds && rows.length < size)
    total.value = counted === undefined && isGet.value ? undefined : Math.max(counted ?? 0, read)
  }

  /** Asks for the next page or, to update them, for the first `held` rows once more. */
  async function ask(extra?: Partial<Query>, held = 0): Promise<'responded' | 'lost' | 'outdated'> {
    const number = ++latest
    const size = held || pageSize
    const start = held ? 0 : read - read % size
    let outcome: 'responded' | 'lost' = 'responded'
    showLoad.value = true
    try {
      const response = await api({ pageNum: start / size + 1, pageSize: size, ...toValue(option.params), ...extra } as Query)
      if (number !== latest)
        return 'outdated'
      option.responseInterception?.(response)
      take(response, start, size, isStale || held > 0)
    }
    catch (reason) {
      if (number !== latest) {
        skipToast(reason)
        return 'outdated'
      }
      // Below the rows that a refresh keeps, nobody would see why it failed
      if (isEmpty.value || !(held || isStale))
        retryOnReturn(reason)
      if (reason instanceof Error)
        console.error(reason)
      failure.value = failureText(reason)
      outcome = 'lost'
    }
    showLoad.value = false
    // An update that failed leaves the rows and the place in the list: nothing to try again there.
    isBroken.value = outcome === 'lost' && (!held || isEmpty.value)
    return outcome
  }

  async function askAndCatchUp(extra?: Partial<Query>, held?: number) {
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

  async function handleQueryPage(extra?: Partial<Query>) {
    if (showLoad.value)
      waiting.push(extra)
    else if (isGet.value)
      await askAndCatchUp(extra)
  }

  async function handleRefresh(extra?: Partial<Query>) {
    handleInit()
    await askAndCatchUp(extra)
  }

  async function handleReset() {
    store.clear()
    total.value = undefined
    await handleRefresh()
  }

  async function handleUpdate(extra?: Partial<Query>) {
    const held = store.count()
    if (held < store.updatesFrom)
      return handleRefresh(extra)
    dropRequests()
    await askAndCatchUp(extra, held)
  }

  function handleRemoved(count: number) {
    dropRequests()
    read = Math.max(0, read - count)
    if (total.value)
      total.value -= count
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
    /** How many rows the whole list has: no fewer than were read. From a server that does not say so it is known at the list's end. */
    total,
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
