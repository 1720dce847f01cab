/*
 * Tests the logic behind goods lists and sales blocks: dealing goods into columns, turning options
 * into a query, stock and countdown figures, and refreshing goods that were picked by hand. The
 * first groups call plain functions. The last one runs usePickedGoods() against simulated answers,
 * where picked records are shown at once and replaced when the server responds.
 */
import { describe, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { inColumns, inPieces } from '@/components/list/goods-list/columns'
import { goodsQuery } from '@/components/list/goods-list/query'
import { usePickedGoods } from '@/components/list/goods-list/use-picked-goods'
import { listOptionOf } from '@/components/list/goods-tab/options'
import { leftToday } from '@/components/sales/left-today'
import { isSoldOut, percentLeft } from '@/components/sales/stock'
import { answer, phone, reconnect } from './uni'

// Stands in for the hook, which would otherwise wait for page events. Vitest moves this call above
// the imports.
vi.mock('@/common/hooks/use-page-shown', () => ({ usePageShown: () => ref(true) }))

const text = (columns: string[][]) => columns.map(column => column.join('')).join(' ')

// Five goods in three columns are dealt a, b, c and then d, e, giving ad, be and c. The third
// argument counts places already taken: with one, a goes to the second column and b to the first,
// which makes bd and ace. inPieces() cuts the row into neighbours instead.
it('deals goods out line by line, an advertisement first', () => {
  const goods = [...'abcde']
  expect(text(inColumns(goods, 3))).toBe('ad be c')
  expect(text(inColumns(goods, 2))).toBe('ace bd')
  expect(text(inColumns(goods, 2, 1))).toBe('bd ace')
  expect(text(inPieces(goods, 2))).toBe('ab cd e')
})

// goodsType decides which id is sent: 2 the category, 3 the subarea, and 1 neither, even if the
// options still hold one. An order is sent only when categoryGoodsSort is 2, so the sort type 3 in
// the first row has no effect.
it.each([
  [{ goodsType: 1, goodsCategory: { id: 5 }, categoryGoodsSort: 1, categoryGoodsSortType: 3 }, {}],
  [{ goodsType: 2, goodsCategory: { id: 5 }, subarea: { id: 6 } }, { categoryId: 5 }],
  [{ goodsType: 3, goodsCategory: { id: 5 }, subarea: { id: 6 }, categoryGoodsSort: 2, categoryGoodsSortType: 1 }, { subareaId: 6 }],
  [{ categoryGoodsSort: 2, categoryGoodsSortType: 2 }, { orderByColumn: 'stockSold', isAsc: 'desc' }],
  [{ categoryGoodsSort: 2, categoryGoodsSortType: 3 }, { orderByColumn: 'price', isAsc: 'asc' }],
  [{ categoryGoodsSort: 2, categoryGoodsSortType: 4 }, { orderByColumn: 'price', isAsc: 'desc' }],
])('asks for the goods that the options %j name', (option, query) => {
  expect(JSON.parse(JSON.stringify(goodsQuery(option)))).toEqual(query)
})

// The number of goods set for the whole block must not pass to a tab that names none, hence the
// explicit undefined.
it('gives each tab its own goods, in the look that all tabs share', () => {
  const option = { layoutType: 4, categoryGoodsNumber: 10, goodsCategory: { id: 1 }, tabList: [] }
  expect(listOptionOf(option, { title: '水果', goodsType: 2, goodsCategory: { id: 2 } })).toMatchObject({ layoutType: 4, goodsType: 2, goodsCategory: { id: 2 }, categoryGoodsNumber: undefined })
})

// One piece left of 1000 is 0.1 percent but shows as 1, since 0 would look sold out. More sold
// than in stock gives 0, not a negative share. Texts must be compared as numbers, because '10'
// sorts before '9'. A missing buyStock counts as nothing sold.
it.each([
  [{ stock: 10, buyStock: 6 }, false, 40],
  [{ stock: 10, buyStock: 10 }, true, 0],
  [{ stock: 10, buyStock: 11 }, true, 0],
  [{ stock: 1000, buyStock: 999 }, false, 1],
  [{ stock: '9', buyStock: '10' }, true, 0],
  [{ stock: 10 }, false, 100],
])('%j: sold out %s, %i %% left', (goods, soldOut, left) => {
  expect([isSoldOut(goods as any), percentLeft(goods as any)]).toEqual([soldOut, left])
})

// The countdown aims at 23:59:59, so ten o'clock leaves 13:59:59 and not 14 hours. In the last
// half second it stays at zeros instead of going negative.
it('counts down to the end of the shopper\'s own day', () => {
  expect(leftToday(new Date(2026, 4, 20, 10).getTime())).toEqual(['13', '59', '59'])
  expect(leftToday(new Date(2026, 4, 20, 23, 59, 59, 500).getTime())).toEqual(['00', '00', '00'])
  expect(leftToday(new Date(2026, 4, 21).getTime())).toEqual(['23', '59', '59'])
})

describe('goods picked by hand', () => {
  const picked = [{ id: '1', name: 'as picked' }, null, { id: '2', name: 'gone' }] as any

  it.each([['prices', 'activities'], ['activities', 'prices']])('get today\'s record and its activities, though the %s come first', async (first) => {
    // Each answer waits at a gate of its own until the test opens it, which makes the order of
    // arrival certain.
    const gates: Record<string, () => void> = {}
    const waitFor = (name: string) => new Promise<void>(resolve => gates[name] = resolve)
    answer('product/list', async () => {
      await waitFor('prices')
      return { code: 200, rows: [{ id: '1', name: 'today' }, { id: 3, name: 'another' }] }
    })
    answer('product/title', async () => {
      await waitFor('activities')
      return { code: 200, data: [{ id: '1', activity: '{"limit":"2"}' }, { id: '3', activity: '{"limit":"3"}' }] }
    })
    const goods = usePickedGoods(picked, false)
    expect(goods.value.map(({ name }) => name)).toEqual(['as picked', 'gone'])
    // Both requests have to be waiting before a gate is opened; otherwise there would be no
    // function to call yet.
    await expect.poll(() => Object.keys(gates).length).toBe(2)
    // The empty entry among the picked goods is skipped, and both requests ask for the same two
    // ids.
    expect(phone.requests.map(({ url }) => decodeURIComponent(url.split('=')[1]))).toEqual(['1,2', '1,2'])
    gates[first]()
    // Lets the first response be handled completely before the second is released. Opening the
    // first gate again afterwards does nothing, as a promise resolves only once.
    await new Promise(setImmediate)
    Object.values(gates).forEach(open => open())
    // The goods with id 2 disappears because today's list lacks it, and the activity arrives as
    // JSON text that has to be parsed.
    await expect.poll(() => goods.value).toEqual([{ id: '1', name: 'today', activity: { limit: '2' } }, { id: 3, name: 'another' }])
  })

  it('stay as they are while the server cannot be asked, and are up to date once the network is back', async () => {
    const goods = usePickedGoods(picked, false)
    const { calls } = vi.mocked(uni.onNetworkStatusChange).mock
    // Waits until both failed requests listen for the network. Reconnecting earlier would reach
    // nobody.
    await expect.poll(() => calls.length).toBe(2)
    expect(goods.value.map(({ name }) => name)).toEqual(['as picked', 'gone'])
    answer('product/list', { code: 200, rows: [{ id: '1', name: 'today' }] })
    reconnect()
    await expect.poll(() => goods.value).toEqual([{ id: '1', name: 'today' }])
  })
})
