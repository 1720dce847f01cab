import { describe, expect, it } from 'vitest'
import { deliveryDays, distanceText, firstHour, firstSlot, keepSlot, pickupDays } from '@/common/checkout'

/** A Wednesday. */
const at = (time: string, day = '2026-05-20') => new Date(`${day.replace(/-/g, '/')} ${time}`)

describe('hours at which couriers come', () => {
  const hours = '09:00-12:00,12:00-18:00'
  const quick = { lagTime: 20, deliveryType: 1, wedTimeSlots: hours }

  it.each([
    ['a span that has begun, and the soonest time', quick, '10:10', [['2026-05-20', '10:30', '09:00-12:00', '12:00-18:00']]],
    ['the soonest time at the very end of a span', quick, '11:40', [['2026-05-20', '12:00', '09:00-12:00', '12:00-18:00']]],
    ['only spans to come', { ...quick, deliveryType: 0 }, '10:10', [['2026-05-20', '12:00-18:00']]],
    ['a span that begins in time', { ...quick, deliveryType: 0 }, '08:40', [['2026-05-20', '09:00-12:00', '12:00-18:00']]],
    ['tomorrow when today is over', { ...quick, daysInAdvance: 1, thuTimeSlots: '09:00-12:00' }, '17:41', [['2026-05-21', '09:00-12:00']]],
    ['no day without hours', { daysInAdvance: 3, friTimeSlots: hours }, '10:00', [['2026-05-22', '09:00-12:00', '12:00-18:00']]],
    ['no hours that nobody can read', { wedTimeSlots: 'closed,14:00-16:00,' }, '10:00', [['2026-05-20', '14:00-16:00']]],
    ['nothing at all', {}, '10:00', []],
  ])('offer %s', (_, config, time, days) =>
    expect(deliveryDays(config, at(time)).map(({ date, entries }) => [date, ...entries])).toEqual(days))

  it('run over the end of a month', () => {
    const days = deliveryDays({ daysInAdvance: 2, monTimeSlots: hours, sunTimeSlots: hours }, at('23:00', '2026-05-30'))
    expect(days.map(({ date, daysAhead, weekday }) => [date, daysAhead, weekday])).toEqual([['2026-05-31', 1, 0], ['2026-06-01', 2, 1]])
  })

  it.each([
    ['a span that is still offered', '10:10', '12:00-18:00', '12:00-18:00'],
    ['"as soon as possible", which moves on with the clock', '10:25', '10:30', '10:45'],
    ['no span that has passed', '12:30', '09:00-12:00', undefined],
  ])('keep %s', (_, time, chosen, kept) =>
    expect(keepSlot(deliveryDays(quick, at(time)), { date: '2026-05-20', entry: chosen })?.entry).toBe(kept))

  it('begin with the first, if there is one', () => {
    expect(firstSlot(deliveryDays(quick, at('08:00')))).toEqual({ date: '2026-05-20', entry: '09:00-12:00' })
    expect(firstSlot([])).toBeUndefined()
  })
})

describe('hours at which an order can be collected', () => {
  it.each([
    ['before the counter opens', '09:30-21:30', '08:15', ['09:00', '21:00'], 13],
    ['while it is open', '09:30-21:30', '09:40', ['10:00', '21:00'], 12],
    ['around midnight', '20:00-24:00', '10:00', ['20:00', '23:00'], 4],
  ])('today, %s', (_, hours, time, [first, last], count) => {
    const [today, tomorrow] = pickupDays(hours, at(time))
    expect([today.isToday, today.hours[0], today.hours.at(-1), today.hours.length]).toEqual([true, first, last, count])
    expect(tomorrow).toMatchObject({ date: '2026-05-21', isToday: false })
  })

  it('begin tomorrow once the last hour has struck', () => {
    expect(firstHour(pickupDays('09:30-21:30', at('21:10')))).toEqual({ date: '2026-05-21', hour: '09:00' })
  })

  it.each([undefined, '', 'all day', '21:00-09:00', '10:00'])('are none for a counter that says %j', hours =>
    expect(pickupDays(hours, at('10:00'))).toEqual([]))
})

it.each([[1500, '1.5km'], [850, '850.00m'], [1000, '1000.00m'], [1000.1, '1.0km']])('%s metres read %s', (metres, text) =>
  expect(distanceText(metres)).toBe(text))
