/*
 * Covers the pieces that pages are built on: loading a record or a list, knowing whether a page is
 * shown, and telling of failures, followed by conversions of amounts, periods, dates and chart
 * values. The loading tests control when responses arrive, because the order of arrival decides
 * what is shown. The conversions are plain functions, tested by tables of inputs and results.
 */
import { onHide, onShow } from '@dcloudio/uni-app'
import { describe, expect, it, vi } from 'vitest'
import { computed, nextTick, ref } from 'vue'
import { usePagingList } from '@/common/hooks/paging'
import { useRecord } from '@/common/hooks/use-load'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { apiClient } from '@/common/request'
import { onReport } from '@/common/request/events'
import { formatDate, parseDateBy } from '@/common/utils/date'
import { readAmount } from '@/common/utils/money'
import { periodTimes } from '@/common/utils/period'
import { areaSvg, depthOf, ticksOf, valuesOf } from '@/components/area-chart/geometry'
import { answer } from './uni'

describe('loading one record', () => {
  it('shows only the response to the latest request', async () => {
    const id = ref('a')
    // Keeps the resolver of each request under the id it was sent for, so that the test can answer
    // them in any order.
    const respond: Record<string, (answer: { data: string }) => void> = {}
    const { record, state } = useRecord(() => new Promise<{ data: string }>(resolve => respond[id.value] = resolve), { dependsOn: id })
    id.value = 'b'
    // The change of id is noticed only on the next tick. Before that there is no second request,
    // and respond.b would not be a function.
    await nextTick()
    respond.b({ data: 'B' })
    respond.a({ data: 'A' })
    await vi.waitFor(() => expect(state.value).toBe('ready'))
    expect(record.value).toBe('B')
  })

  // The errors are frozen: writing to one would throw in a module, so the hook has to take the
  // message without marking the error. An error with msg shows that text, one with only errMsg
  // shows a general sentence.
  it.each([
    [() => Promise.resolve({ data: null }), 'missing', ''],
    [() => Promise.reject(Object.freeze({ code: 500, msg: '不存在' })), 'failed', '不存在'],
    [() => Promise.reject(Object.freeze({ errMsg: 'request:fail' })), 'failed', '网络连接不太顺畅'],
  ])('says why there is none: %#', async (ask, state, failure) => {
    const { page, load } = useRecord(ask, { when: 'asked' })
    await load()
    expect(page.value).toMatchObject({ state, failure })
  })
})

it('a computed value that asks whether its page is shown is not worked out anew with every answer', () => {
  let cover = () => {}
  vi.mocked(onShow).mockImplementationOnce(show => void (show as () => void)()) // the runtime calls a component's at once
  // Keeps the callback for hiding, so that cover() can play the part of another page opening on
  // top.
  vi.mocked(onHide).mockImplementationOnce(hide => void (cover = hide as () => void))
  const block = computed(() => ({ isShown: usePageShown() }))
  const first = block.value
  expect(first.isShown.value).toBe(true)
  cover()
  expect(first.isShown.value).toBe(false)
  // The same object proves that the computed did not run again. Had it come to depend on the ref
  // while calling the hook, cover() would have made it build a new one.
  expect(block.value).toBe(first)
})

it('a refusal that stands on the page is not told in a toast, too; one that nobody would see is', async () => {
  vi.useFakeTimers()
  const toasts: string[] = []
  onReport('message', text => toasts.push(text))
  const guest = { custom: { auth: false } }
  const { load } = useRecord(() => apiClient.get<object>('notice', guest), { when: 'asked' })
  const { handleRefresh, handleQueryPage } = usePagingList({ api: () => apiClient.getPage<{ id: number }>('notices', guest), pageSize: 2 })
  // The address is matched loosely enough for one answer to serve both notice and notices. That is
  // why the successful answer below carries data for the record as well as rows and total for the
  // list.
  const refuse = () => answer('notice', { code: 500, msg: '系统繁忙' })

  refuse()
  await Promise.all([load(), handleQueryPage()])
  // Leaves time for a delayed message, so that an empty list means none was coming.
  await vi.advanceTimersByTimeAsync(2000)
  expect(toasts).toEqual([])

  answer('notice', { code: 200, data: {}, rows: [{ id: 1 }, { id: 2 }], total: 9 })
  await Promise.all([load(), handleQueryPage()])
  refuse()
  await Promise.all([load(), handleRefresh()])
  await vi.advanceTimersByTimeAsync(2000)
  // Now both have content on screen that stays, so the refusal has no place on the page and each
  // of the two requests reports it.
  expect(toasts).toEqual(['系统繁忙', '系统繁忙'])
  vi.useRealTimers()
})

// Accepted amounts come back in their shortest form. More than two decimals are refused, not
// rounded, and so are zero and notations such as 1e3 that Number() would understand.
it.each([
  ['12.50', '12.5'],
  [' .5 ', '0.5'],
  ['007', '7'],
  ...['', '0', '0.00', '-1', '1.234', '1e3', '1,5', 'abc', '.'].map(typed => [typed, undefined]),
])('the typed amount "%s" is sent as %s', (typed, sent) => {
  expect(readAmount(typed!)).toBe(sent)
})

// Months count from 0 in the Date constructor, so today is 31 March. One month earlier would be 31
// February, which Date would turn into 3 March; the expected result is the last day of February
// instead. Six months back gives 30 September in the same way.
it.each([
  [{ months: 1 }, '2026-02-28', '2026-03-31'],
  [{ months: 6 }, '2025-09-30', '2026-03-31'],
  [{ from: '2024-05', to: '2024-07' }, '2024-05-01', '2024-07-01'],
])('the period %o runs from %s to %s', (period, begin, end) => {
  expect(periodTimes(period, new Date(2026, 2, 31, 9))).toEqual({ beginTime: `${begin} 00:00:00`, endTime: `${end} 23:59:59` })
})

// In these patterns mm stands for the month and MM for minutes. Parts that the pattern lacks are
// filled in: January, the first, midnight, and 2020 when there is only a time.
it.each([
  ['yyyy', '2024', '2024-01-01 00:00'],
  ['yyyymmdd', '20240501', '2024-05-01 00:00'],
  ['yyyy-mm-dd hh:MM', '2024-05-01 08:30', '2024-05-01 08:30'],
  ['dd.mm.yyyy', '01.05.2024', '2024-05-01 00:00'],
  ['hh:MM', '8:30:00', '2020-01-01 08:30'],
  ['yyyymmdd', '2024-05-01 08:30:00', '2024-05-01 08:30'], // as the server writes it all the same
])('a picked date that is kept as %s is read back from %s', (pattern, text, moment) => {
  expect(formatDate(parseDateBy(pattern, text), 'yyyy-mm-dd hh:MM')).toBe(moment)
})

// These are the awkward inputs: equal values give no range to divide by, a single point has no
// distance to a neighbour, and null or 'x' is no number. With only negative values the axis must
// still reach up to 0, where the area is anchored.
it.each([[[0, 0]], [[7]], [[-3, 12]], [[0.01, 0.03]], [[null, 'x', '5']], [[-8, -2]]])('a chart of %j stays inside its axis', (data) => {
  const values = valuesOf({ categories: data.map(String), series: [{ name: '', data }] })
  const ticks = ticksOf(values)
  const depths = values.map(value => depthOf(value, ticks))
  expect(depths.every(depth => depth >= 0 && depth <= 100)).toBe(true)
  expect(ticks).toContain(0)
  expect(areaSvg(depths, depthOf(0, ticks), { color: 'red', lineWidth: 1, opacity: 1 })).not.toContain('NaN')
})
