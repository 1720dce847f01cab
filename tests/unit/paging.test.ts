import { describe, expect, expectTypeOf, it, vi } from 'vitest'
import { ref } from 'vue'
import { $pageLoad, usePagingList, useWaterfallPaging } from '@/common/hooks/paging'
import { pageOf } from '@/common/request'

interface Query { pageNum: number, pageSize: number, kind?: string }

/** A shop whose goods are named by kind and number: a1, a2, … */
function openShop() {
  const shop = { goods: 45, total: undefined as number | undefined, isDown: false, isSlow: false, code: 200 }
  const asked: string[] = []
  const late: (() => void)[] = []

  async function getGoods({ pageNum, pageSize, kind = '' }: Query) {
    asked.push(`${kind}${pageNum}x${pageSize}`)
    const { goods, code, isDown, isSlow, total = goods } = shop
    if (isSlow)
      await new Promise<void>(resolve => late.push(resolve))
    if (isDown)
      throw { errMsg: 'request:fail' } // eslint-disable-line no-throw-literal
    if (code !== 200)
      throw { code, msg: '' } // eslint-disable-line no-throw-literal
    const first = (pageNum - 1) * pageSize
    const rows = Array.from({ length: Math.max(0, Math.min(pageSize, goods - first)) }, (_, i) => ({ id: `${kind}${first + i + 1}` }))
    return { rows, total }
  }
  return { shop, asked, late, getGoods }
}

/** "a1 a2 a3 a7" as "a1-a3 a7": a row that is missing, doubled or out of place shows. */
function ranges(rows: { id: string }[]) {
  const runs: string[][] = []
  for (const { id } of rows) {
    const last = runs.at(-1)?.at(-1)
    const follows = last && id === last.replace(/\d+/, n => String(Number(n) + 1))
    follows ? runs.at(-1)!.push(id) : runs.push([id])
  }
  return runs.map(run => run.length > 1 ? `${run[0]}-${run.at(-1)}` : run[0]).join(' ')
}

type Paging = Pick<ReturnType<typeof usePagingList>, 'handleQueryPage' | 'handleRefresh' | 'handleUpdate' | 'status' | 'failed'> & { handleInit?: () => void }

/** Plays a sequence of events: "next, 50 goods, update". */
async function play(events: string, start: (api: (query: Query) => Promise<any>, kind: () => { kind?: string }) => Paging) {
  const { shop, asked, late, getGoods } = openShop()
  const kind = ref<string>()
  const paging = start(getGoods, () => ({ kind: kind.value }))
  const happenings: Record<string, (value: string) => unknown> = {
    next: () => void paging.handleQueryPage(),
    refresh: () => void paging.handleRefresh(),
    update: () => void paging.handleUpdate(),
    init: () => paging.handleInit!(),
    goods: value => shop.goods = Number(value),
    total: value => shop.total = Number(value),
    code: value => shop.code = Number(value),
    kind: value => kind.value = value,
    down: () => shop.isDown = true,
    up: () => shop.isDown = false,
    slow: () => shop.isSlow = true,
    fast: () => shop.isSlow = false,
    /** The responses that are on their way arrive, the oldest first. */
    arrive: () => late.splice(0).forEach(resolve => resolve()),
  }
  for (const event of events.split(', ')) {
    const [name, value] = event.split(' ')
    happenings[name](value)
    await new Promise(resolve => setTimeout(resolve))
  }
  return { asked: asked.join(' '), status: paging.status.value, failed: paging.failed.value }
}

describe('a paged list', () => {
  it.each([
    ['ends with the total', 'next, next, next, next', '1x20 2x20 3x20', '1-45', 'end'],
    ['ends with a short page, whatever the total', 'goods 7, total 99, next, next', '1x20', '1-7', 'end'],
    ['ends with an empty page', 'goods 20, total 99, next, next, next', '1x20 2x20', '1-20', 'end'],
    ['asks once while an answer is on its way', 'slow, next, next, arrive', '1x20', '1-20', 'more'],
    ['asks again for who waited, when the answer was lost', 'slow, down, next, next, up, fast, arrive', '1x20 1x20', '1-20', 'more'],
    ['does not ask for ever when the server is down', 'slow, down, next, next, next, fast, arrive', '1x20 1x20 1x20', '', 'failed'],
    ['tries a page again that was lost', 'next, down, next, up, next', '1x20 2x20 2x20', '1-40', 'more'],
    ['shows only the newest filter, however late the older answer', 'kind a, slow, next, kind b, refresh, arrive, fast, next', 'a1x20 b1x20 b2x20', 'b1-b40', 'more'],
    ['ignores that an older question failed', 'slow, down, next, next, up, refresh, arrive', '1x20 1x20', '1-20', 'more'],
    ['keeps its rows until the new ones are there', 'next, init', '1x20', '1-20', 'more'],
    ['replaces its rows by the new ones', 'kind a, next, next, init, kind b, next', 'a1x20 a2x20 b1x20', 'b1-b20', 'more'],
    ['keeps its rows when a refresh is lost, and then starts over', 'next, next, down, refresh, up, next', '1x20 2x20 1x20 1x20', '1-20', 'more'],
    ['updates in place', 'next, next, kind b, update, next', '1x20 2x20 b1x40 b3x20', 'b1-b45', 'end'],
    ['updates nothing by a refresh', 'update', '1x20', '1-20', 'more'],
    ['goes on from its place when an update is lost', 'next, next, down, update, up, next', '1x20 2x20 1x40 3x20', '1-45', 'end'],
    ['stays complete when an update is lost', 'next, next, next, down, update, up, next', '1x20 2x20 3x20 1x45', '1-45', 'end'],
    ['adds only what is new after an update of a part page', 'next, next, next, goods 46, update, next', '1x20 2x20 3x20 1x45 3x20', '1-46', 'end'],
    ['goes on from its place when an update is refused', 'next, next, code 500, update, code 200, next', '1x20 2x20 1x40 3x20', '1-45', 'end'],
  ])('%s', async (_, events, asked, held, status) => {
    let rows: () => { id: string }[]
    const end = await play(events, (api, params) => {
      const paging = usePagingList({ api, option: { params } })
      rows = () => paging.list.value
      return paging
    })
    expect({ ...end, held: ranges(rows!()) }).toEqual({ asked, status, held, failed: status === 'failed' && !held })
  })

  it('tells a page that has nothing to show whether the server failed or has nothing', async () => {
    expect(await play('down, refresh', api => usePagingList({ api }))).toMatchObject({ failed: true, status: 'failed' })
    expect(await play('code 500, refresh', api => usePagingList({ api }))).toMatchObject({ failed: true, status: 'failed' })
    expect(await play('goods 0, refresh', api => usePagingList({ api }))).toMatchObject({ failed: false, status: 'end' })
    expect(await play('next, down, next', api => usePagingList({ api }))).toMatchObject({ failed: false, status: 'failed' })
  })

  it('shows whoever counts beside the rows each response, and knows the type of its rows', async () => {
    const api = async (_: Query) => ({ rows: [{ id: 'a1' }, null!, { id: 'a2' }], total: 3, sum: 7 })
    const responseInterception = vi.fn()
    const { list, isGet, handleQueryPage } = usePagingList({ api, pageSize: 3, option: { responseInterception } })
    await handleQueryPage()
    expectTypeOf(list.value).toEqualTypeOf<{ id: string }[]>()
    expect(ranges(list.value)).toBe('a1-a2') // without the gap
    expect(isGet.value).toBe(false)
    expect(responseInterception).toHaveBeenCalledWith(expect.objectContaining({ sum: 7 }))
  })

  it('knows how long it is from the server, or else at its end', async () => {
    const { shop, getGoods } = openShop()
    const silent = async (query: Query) => ({ rows: (await getGoods(query)).rows })
    const [counted, uncounted] = [usePagingList({ api: getGoods }), usePagingList({ api: silent })]
    const next = () => Promise.all([counted, uncounted].map(({ handleQueryPage }) => handleQueryPage()))
    const totals = () => [counted.total.value, uncounted.total.value]
    expect(totals()).toEqual([undefined, undefined])
    await next()
    expect(totals()).toEqual([45, undefined])
    await next()
    await next()
    expect(totals()).toEqual([45, 45])

    shop.total = 0
    await counted.handleReset()
    expect(counted.total.value).toBe(20)

    shop.goods = 0
    const emptied = uncounted.handleReset()
    expect(uncounted.total.value).toBeUndefined()
    await emptied
    expect(uncounted.total.value).toBe(0)
  })

  it('sends the extra fields of a call once, over the filter', async () => {
    const api = vi.fn(openShop().getGoods)
    const { handleQueryPage } = usePagingList({ api, option: { params: { kind: 'a' } } })
    await handleQueryPage({ kind: 'b' })
    await handleQueryPage()
    expect(api.mock.calls.map(([query]) => query)).toEqual([{ pageNum: 1, pageSize: 20, kind: 'b' }, { pageNum: 2, pageSize: 20, kind: 'a' }])
  })
})

describe('a list in two columns', () => {
  it.each([
    ['deals the rows of each page out in turn', 'next, goods 27, next', '1x20 2x20', 14, 13, 'end'],
    ['ends with the total only', 'total 99, next, next, next', '1x20 2x20 3x20', 23, 22, 'more'],
    ['never adds a row twice, however often the last page is asked', 'goods 27, total 99, next, next, next, next, goods 28, next', '1x20 2x20 2x20 2x20 2x20', 14, 14, 'more'],
    ['asks for no more by itself once a response brings nothing new', 'goods 27, total 99, next, next, next', '1x20 2x20 2x20', 14, 13, 'end'],
    ['keeps its rows when a refresh is refused', 'next, code 500, refresh', '1x20 1x20', 10, 10, 'failed'],
    ['updates in place', 'next, next, update, next', '1x20 2x20 1x40 3x20', 23, 22, 'end'],
    ['refreshes as long as there is no full page', 'goods 7, next, update', '1x20 1x20', 4, 3, 'end'],
    ['goes on from its place when an update is lost', 'next, next, down, update, up, next', '1x20 2x20 1x40 3x20', 23, 22, 'end'],
  ])('%s', async (_, events, asked, left, right, status) => {
    let columns: () => { id: string }[][]
    const end = await play(events, (api, params) => {
      const { leftList, rightList, ...paging } = useWaterfallPaging({ api, option: { params } })
      columns = () => [leftList.value, rightList.value]
      return paging
    })
    const oddAndEven = [left, right].map((count, column) => Array.from({ length: count }, (_, i) => ({ id: String(2 * i + 1 + column) })))
    expect(end).toMatchObject({ asked, status })
    expect(columns!()).toEqual(oddAndEven)
  })
})

describe('one page of a response', () => {
  const rows = [{ id: 1 }]
  it.each([
    ['beside the code', { code: 200, rows, total: 5 }],
    ['in the data', { code: 200, data: { rows, total: '5' } }],
    ['as the data\'s list', { code: 200, data: { list: rows, total: 5 } }],
    ['as the data itself', { code: 200, data: rows, total: 5 }],
    ['beside the code, with sums in the data', { code: 200, rows, total: 5, data: { total: 3 } }],
  ])('has its rows %s', (_, response) => expect(pageOf(response)).toEqual({ rows, total: 5 }))

  it('is empty without rows, and nothing but a list will do', () => {
    for (const response of [{}, { rows: null }, { data: null }, { data: { rows: null, total: null } }])
      expect(pageOf(response)).toEqual({ rows: [], total: undefined })
    expect(() => pageOf({ rows: 'nonsense' })).toThrow(TypeError)
  })
})

describe('merging one page', () => {
  const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i)

  it.each([
    ['appends a page to whole pages', numbers(1, 10), numbers(11, 20), 2, true, { list: numbers(1, 20), pageNo: 3, loadStatus: true }],
    ['appends what is new on a page asked again', numbers(1, 13), numbers(11, 15), 2, true, { list: numbers(1, 15), pageNo: 2, loadStatus: true }],
    ['appends nothing when nothing is new', numbers(1, 13), numbers(11, 13), 2, true, { list: numbers(1, 13), pageNo: 2, loadStatus: false }],
    ['keeps a short list when as many rows come', [1, 2, 3], [4, 5, 6], 1, true, { list: [1, 2, 3], pageNo: 1, loadStatus: false }],
    ['replaces it when told to', [1, 2, 3], [4, 5, 6], 1, false, { list: [4, 5, 6], pageNo: 1, loadStatus: false }],
    ['replaces a short list by a longer one', [1, 2, 3], numbers(1, 10), 1, true, { list: numbers(1, 10), pageNo: 2, loadStatus: false }],
    ['keeps the rows when none come', [1, 2, 3], [], 1, true, { list: [1, 2, 3], pageNo: 1, loadStatus: false }],
  ])('%s', (_, held, rows, pageNo, keepsEqual, merged) => {
    const answer = $pageLoad(held, rows, pageNo, 10, keepsEqual)
    expect(answer).toEqual(merged)
    expect(answer.list).toBe(held)
  })
})
