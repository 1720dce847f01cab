import type { NearbyStore } from '@/common/api/nearby'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { beerCardsLeft, beersOf, cardDistanceText, filterParams, isStoreOpen, maskNickname, priceRangeText, sorts, windowText } from '@/common/nearby'
import { pickupSlotDays } from '@/common/nearby/pickup-slots'
import { useCountChanges } from '@/common/nearby/use-count-changes'
import { withCodes } from '@/common/utils/code'
import { monthDays } from '@/common/utils/period'
import { shortName } from '@/components/stores/poster'
import './uni'

const hoursOf = (hours: string) => ({ beginTime: hours.split('-')[0], endingTime: hours.split('-')[1] })

describe('a store', () => {
  it.for([
    ['09:00-21:00', '09:01 20:59', '08:59 09:00 21:00'],
    ['09:30-21:15', '10:00 21:14', '09:30 21:15'],
    ['18:00-02:00', '18:01 23:59 00:00 01:59', '02:00 12:00 18:00'],
    ['09:10-09:40', '09:20', '09:05 09:50'],
    ['-21:00', '', '12:00'],
    ['09:00', '', '12:00'],
  ])('with the hours %s is open at "%s" and closed at "%s"', ([hours, open, closed]) => {
    const times = `${open} ${closed}`.trim().split(' ')
    expect(times.filter(time => isStoreOpen(hoursOf(hours), new Date(`2026-05-20T${time}`))).join(' ')).toBe(open)
  })

  it('tells its distance, its beer cards and its reviewers', () => {
    expect([523.456, 1000, 1000.5].map(cardDistanceText)).toEqual(['523.456m', '1000m', '1.0km'])
    expect([{ beerCardLimit: 10, beerBuyCount: 12 }, { beerCardLimit: 5 }, {}].map(beerCardsLeft)).toEqual([0, 5, 0])
    const beer = { id: '5', coverImg: '', name: '精酿', price: 88 }
    expect(['1', 0, undefined].map(authCardBeer => beersOf(withCodes<NearbyStore>({ id: '1', authCardBeer }), [beer]))).toEqual([[beer], [], []])
    expect(['13800138000', '小满', '安', '林间有光', '🐱喵喵🐶', null].map(maskNickname)).toEqual(['138****8000', '小*', '安*', '林*光', '🐱*🐶', ''])
  })

  it('has a long name cut on its poster', () => {
    const context = { measureText: (text: string) => ({ width: text.length * 10 }) }
    expect(['麦垄手工面包房', '麦垄手工面包房岳麓店'].map(name => shortName(context, name))).toEqual(['麦垄手工面包房', '麦垄手工面包...'])
  })
})

describe('the filters', () => {
  it('send what is set, and of a window its hours', () => {
    expect(filterParams({ categoryId: -1, sort: sorts[0] })).toEqual({ orderByType: 1 })
    expect(filterParams({ categoryId: '12', sort: sorts[2], hours: [480, 1440] })).toEqual({ industry: '12', orderByType: 3, orderByCollation: 2, beginTime: '08', endingTime: '23' })
  })

  it('name a range unless it says nothing', () => {
    expect([windowText([0, 1440]), windowText([480, 480]), windowText([480, 1320])]).toEqual(['', '', '08:00~22:00'])
    const price = (low: number, high: number) => priceRangeText([low, high], { unit: '¥', below: '以下', above: '以上' })
    expect([price(0, 200), price(0, 120), price(30, 200), price(30, 120)]).toEqual(['', '¥120以下', '¥30以上', '¥30-¥120'])
  })
})

describe('pick-up slots', () => {
  it.for([
    ['10:05', '09:00-18:00', ['today 11:00…17:40 ×21', '09:00…17:40 ×27']],
    ['10:05', '09:30-18:30', ['today 11:00…18:20 ×23', '09:00…18:20 ×29']],
    ['17:05', '09:00-18:10', ['today 18:00…18:00 ×1', '09:00…18:00 ×28']],
    ['18:05', '09:00-18:30', ['09:00…18:20 ×29']],
    ['05:00', '09:00-18:00', ['today 09:00…17:40 ×27', '09:00…17:40 ×27']],
    ['23:10', '', ['00:00…23:40 ×72']],
    ['12:00', '17:00-02:00', ['today 17:00…23:40 ×21', '00:00…23:40 ×27']],
    ['12:00', '早上-晚上', []],
  ] as [string, string, string[]][])('at %s for the hours "%s"', ([time, hours, expected]) => {
    const days = pickupSlotDays(hoursOf(hours), { today: `2026-05-20 ${time}:00` })
    expect(days.map(({ isToday, hours }) => `${isToday ? 'today ' : ''}${hours[0]}…${hours.at(-1)} ×${hours.length}`)).toEqual(expected)
  })

  it('carry their dates across the end of a month', () => {
    expect(pickupSlotDays({}, { today: '2026-01-31 10:00:00' })).toMatchObject([{ date: '2026-01-31', weekday: 6 }, { date: '2026-02-01', weekday: 0 }])
    expect(monthDays('2028-02')).toEqual(['2028-02-01', '2028-02-29'])
  })
})

describe('counts of a store\'s cart', () => {
  afterEach(() => void vi.useRealTimers())

  function counts(send: () => Promise<unknown>) {
    vi.useFakeTimers()
    const server = { send: vi.fn(send), reload: vi.fn(async () => {}) }
    const scope = effectScope()
    return { ...server, scope, ...scope.run(() => useCountChanges(server))! }
  }

  it('merge quick taps for each goods by itself, and take none until the cart is read again', async () => {
    let answer = () => {}
    const answered = new Promise<void>(resolve => answer = resolve)
    const { change, changes, send } = counts(() => answered)
    change('a', 3)
    change('a', 3)
    change('b', 1)
    await vi.advanceTimersByTimeAsync(200)
    change('b', 1)
    answer()
    await vi.runAllTimersAsync()
    expect(send.mock.calls).toEqual([['a', 3], ['b', 1]])
    expect(changes.size).toBe(0)
  })

  it('are sent when the page closes, and read again after a refusal', async () => {
    // eslint-disable-next-line prefer-promise-reject-errors
    const { change, scope, send, reload } = counts(() => Promise.reject({ code: 500, msg: '库存不足' }))
    change('a', 9)
    scope.stop()
    expect(send).toHaveBeenCalledOnce()
    await vi.runAllTimersAsync()
    expect([send.mock.calls.length, reload.mock.calls.length]).toEqual([1, 1])
  })
})
