import type { CinemaSeat } from '@/common/api/movies'
import type { PlacedSeat } from '@/common/movies/seats'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { getMovieRegions, getMovieSchedule } from '@/common/api/movies'
import { buildSeatMatrix, estimateOf, fitGrid, toggleSeat } from '@/common/movies/seats'
import { dayLabel, placeInProgramme } from '@/common/movies/shows'
import { moved } from '@/pages/tools/movie/components/pan-zoom/geometry'
import { useRegion } from '@/pages/tools/movie/use-region'
import { useSeatChoice } from '@/pages/tools/movie/use-seat-choice'
import './uni'

vi.mock('@/common/api/movies')

const seat = (rowNo: unknown, columnNo: unknown, more = {}) => ({ seatId: `${rowNo}-${columnNo}`, rowNo, columnNo, status: 'N', ...more }) as CinemaSeat

/** Has an operation wait until the test answers each call. */
function heldBack(operation: (...values: any[]) => Promise<any>) {
  const calls: { resolve: (response: object) => void, reject: (reason: object) => void }[] = []
  vi.mocked(operation).mockImplementation(() => new Promise((resolve, reject) => calls.push({ resolve, reject })))
  return calls
}
const settled = () => new Promise(done => setTimeout(done))

describe('the grid', () => {
  it.each([
    [3, 12, 375, { columns: 16, margin: 3, scale: 1, offset: 13 }],
    [1, 17, 375, { columns: 24, margin: 3, scale: 0.6, offset: 30 }],
    [1, 17, 414, { columns: 24, margin: 3, scale: 0.7, offset: 23 }],
    [0, 15, 360, { columns: 16, margin: 0, scale: 0.9, offset: 23 }],
    [1, 30, 414, { columns: 32, margin: 1, scale: 0.5, offset: 32 }],
  ])('centres the columns %i to %i on %i px', (first, last, screenWidth, expected) => {
    const [row] = buildSeatMatrix([seat('1', String(first)), seat('1', String(last))])
    expect({ columns: row.length, margin: row.findIndex(({ status }) => status === 'N'), ...fitGrid(row.length, screenWidth) }).toEqual(expected)
  })

  it('keeps empty rows, and leaves out gaps, seats without a place and the earlier of two', () => {
    const matrix = buildSeatMatrix([seat(2, 1), seat(2, 1, { seatId: 'later' }), seat(4, 1), seat(4, 2, { seatNo: '' }), seat(null, 9), seat(1, undefined)])
    expect(matrix.map(row => row.flatMap(cell => 'seatId' in cell ? [cell.seatId] : []))).toEqual([['later'], [], ['4-1']])
    expect(buildSeatMatrix([seat('x', 1)])).toEqual([])
  })
})

describe('choosing seats', () => {
  const kinds = [{ lovestatus: 2 }, {}, { lovestatus: '1' }, { lovestatus: '2' }, { lovestatus: 1 }, { lovestatus: 2, status: 'LK' }, { lovestatus: 1 }, {}]
  const matrix = buildSeatMatrix([...kinds.map((more, column) => seat(0, column, more)), ...[0, 1, 2, 3, 4].map(column => seat(1, column)), seat(1, 5, { status: 'E' })])
  const cells = matrix.flat() as PlacedSeat[]

  it.each([
    ['a couple comes together', [], 3, [3, 2]],
    ['and goes together', [1, 3, 2], 2, [1]],
    ['a half beside a sold seat comes alone', [], 4, [4]],
    ['so does a half at the edge', [], 0, [0]],
    ['a neighbour that is chosen already stays', [7], 6, [7, 6]],
    ['a neighbour that was freed stays free', [6], 6, []],
    ['a couple takes the last two places', [8, 9, 10], 2, [8, 9, 10, 2, 3]],
    ['but not the last one', [8, 9, 10, 11], 2, 'limit'],
    ['there is no sixth', [8, 9, 10, 11, 12], 1, 'limit'],
    ['a sold seat stays', [], 5, []],
    ['so does one that is not for sale', [], 13, []],
    ['and a filler', [], 14, []],
  ])('%s', (_, before, tapped, after) => {
    const result = toggleSeat(matrix, before.map(i => cells[i]), cells[tapped])
    expect(result === 'limit' ? result : result.map(seat => cells.indexOf(seat))).toEqual(after)
  })

  it('adds prices exactly', () => expect(estimateOf([35.9, '35.9', 35.9, undefined].map(price => seat(1, 1, { price })))).toBe('107.7'))
})

describe('a change of show', () => {
  const planOf = (show: string) => ({ data: { seatData: [seat(0, 0, { seatId: show })] } })
  let calls: ReturnType<typeof heldBack>
  let choice: ReturnType<typeof useSeatChoice>
  let seatOfA: PlacedSeat

  beforeEach(async () => {
    calls = heldBack(getMovieSchedule)
    choice = useSeatChoice('A')
    calls[0].resolve(planOf('A'))
    await settled()
    seatOfA = choice.plan.value!.matrix[0][3] as PlacedSeat
    choice.toggle(seatOfA)
    expect(choice.chosen.value).toHaveLength(1)
    choice.openShow('B')
  })

  it('takes no seat of the former hall, and no late plan', async () => {
    choice.toggle(seatOfA)
    expect([choice.plan.value, choice.chosen.value]).toEqual([undefined, []])
    choice.openShow('C')
    calls[2].resolve(planOf('C'))
    calls[1].resolve(planOf('B'))
    await settled()
    choice.toggle(seatOfA)
    expect(choice.plan.value!.matrix[0][3]).toMatchObject({ seatId: 'C' })
    expect([choice.plan.value!.showId, choice.chosen.value]).toEqual(['C', []])
  })

  it('returns to the former show when it is refused, with nothing chosen', async () => {
    calls[1].reject({ code: 500, msg: '该场次已停售' })
    await settled()
    expect([choice.showId.value, choice.plan.value!.showId, choice.chosen.value]).toEqual(['A', 'A', []])
  })
})

it('zooms around the fingers, and keeps small content inside its area', () => {
  const content = { width: 400, height: 400, minScale: 0.5, maxScale: 2, tapScale: 1.6, start: { x: 0, y: 0, scale: 1 } }
  const [area, point] = [{ width: 300, height: 300 }, { x: 100, y: 50 }]
  expect(moved(content.start, { from: point, to: point, factor: 5 }, content, area)).toEqual({ x: -100, y: -50, scale: 2 })
  expect(moved(content.start, { from: point, to: { x: 900, y: -900 }, factor: 0.1 }, content, area)).toEqual({ x: 100, y: 0, scale: 0.5 })
})

it('shows the regions of the latest city, and brings the last name back after a reset', async () => {
  const calls = heldBack(getMovieRegions)
  const region = useRegion()
  region.init(1)
  region.init(2)
  calls[1].resolve({ data: [{ regionName: '西湖区', num: 3 }] })
  calls[0].resolve({ data: [{ regionName: '岳麓区', num: 4 }] })
  await settled()
  region.confirm()
  region.init(3, true)
  expect(region.name).toBe('')
  region.init(3)
  expect(region.name).toBe('西湖区')
})

it('names the next three days, and weekdays for the others', () => {
  const now = new Date(2026, 5, 2, 23, 30).getTime()
  expect(['01', '02', '03', '04', '05'].map(day => dayLabel(`2026-06-${day}`, now))).toEqual(['周一 6-1', '今天 6-2', '明天 6-3', '后天 6-4', '周五 6-5'])
})

it('opens a programme on the film and day that were asked for, or on the first', () => {
  const programme = [1, 2].map(id => ({ id, filmName: '', date: [{ date: 'a' }, { date: 'b' }] }))
  expect([{ filmId: '2', date: 'b' }, { filmId: '2', date: 'c' }, { filmId: '9' }].map(query => placeInProgramme(programme, query)))
    .toEqual([{ film: 1, day: 1 }, { film: 1, day: 0 }, { film: 0, day: 0 }])
})
