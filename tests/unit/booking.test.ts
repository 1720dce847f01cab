import { describe, expect, it } from 'vitest'
import { bookableClasses, bookingDays, cardBackground, endingOf, limitLine, offerBackground, priceLine, validityLine } from '@/common/booking'
import { withCodes } from '@/common/utils/code'
import { bookingAsked, cancelReservation, markPaid, previewRecord, reserve } from '../../demo/booking/reservations'
import { classesOn, dayFromNow, staff } from '../../demo/booking/services'
import { cardRecord, cardsOf, issueCard, offerAsked } from '../../demo/booking/time-cards'
import { worldById } from '../../demo/world'
import './uni'

describe('the days and times of a booking', () => {
  it('are five days from today, over the end of a year', () => {
    const days = bookingDays(new Date(2026, 11, 30, 23, 59))
    expect(days.map(({ text, day }) => `${text} ${day}`)).toEqual(['今天 12-30', '周四 12-31', '周五 01-01', '周六 01-02', '周日 01-03'])
    expect(days[2].date).toBe('2027-01-01')
  })

  const classList = [{ id: 1, beginTime: '09:00', endTime: '10:00' }, { id: 2, beginTime: '14:00', endTime: '15:00' }, { id: 3, beginTime: '23:00', endTime: '24:00' }]
  const member = { id: 7, params: { data: [{ day: '2026-05-20', classList }, { day: '2026-05-21', classList }, { day: '2026-05-22' }] } }

  it.each([
    ['a class that has begun stays', '2026-05-20', 14, 30, [2, 3]],
    ['one that ends this minute goes', '2026-05-20', 15, 0, [3]],
    ['another day has them all', '2026-05-21', 14, 30, [1, 2, 3]],
    ['a day without a list has none', '2026-05-22', 8, 0, []],
    ['nor has a day off', '2026-05-23', 8, 0, []],
  ])('%s', (_, date, hour, minute, ids) => {
    expect(bookableClasses(member, date, new Date(2026, 4, 20, hour, minute)).map(({ id }) => id)).toEqual(ids)
  })
})

describe('what a time card says', () => {
  it.each([
    [100, 3, 50, '单次¥33.33，比原价|立省¥16.67，累计省¥50.01'],
    [100, 10, 30, '单次¥10，比原价|立省¥20，累计省¥200'],
    ['2.01', 2, 1.1, '单次¥1.01，比原价|立省¥0.09，累计省¥0.18'],
    [100, 2, 30, '单次¥50'], // dearer than without it
    [100, 2, undefined, '单次¥50'],
    [100, 0, 30, ''],
    [null, 3, 30, ''],
  ])('%s for %s uses, against %s', async (price, exchangeSize, usual, line) => {
    expect(priceLine({ id: 1, price, exchangeSize }, usual, '¥').join('|')).toBe(line)
  })

  it('of its validity and its limit', async () => {
    const effectiveTime = '2025-03-01 23:59:59'
    expect([{ isEffective: 1, effectiveTime }, { isEffective: 0, effectiveTime }, { isEffective: 0 }].map(card => validityLine(withCodes({ id: 1, ...card })))).toEqual(['永久有效', '2025.03.01前有效', ''])
    expect([1, 0].map(isRf => limitLine(withCodes({ id: 1, isRf, limitDays: 7, limitNumber: 2 })))).toEqual(['每7天可兑换2次', ''])
  })

  it('stands on a colour or a picture', () => {
    const card = { id: 1, cardId: 1, background: '255,0,0,1', backgroundUrl: '/a.png' }
    expect(['2', '3', '1'].map(colorType => offerBackground(withCodes({ ...card, colorType })))).toEqual([{ colour: 'rgba(255,0,0,1)' }, { picture: '/a.png' }, { colour: '255,0,0,1' }])
    expect(cardBackground({ ...card, background: '' })).toEqual({ picture: '/a.png' })
  })
})

it('a reservation is over when it is closed or completed; an unknown state is not', () => {
  expect([-1, 0, 1, 2, 3, 9].map(state => endingOf(withCodes({ state }))?.slice(-5))).toEqual(['Tips2', undefined, undefined, 'Tips1', 'Tips1', undefined])
})

describe('bookings in the demo shop', () => {
  const wordTime = dayFromNow(1)
  const [member] = staff
  const wish = (index: number, more = {}) => ({ skuId: '900701', qty: '1', appointmentType: '1', staffId: member.id, wordTime, classId: classesOn(member, wordTime)[index].id, ...more })

  it('hold their time and the uses of a card until they are cancelled, which a paid one cannot be', () => {
    const world = worldById('booking-holds')
    const [card] = cardsOf(world)
    const booking = bookingAsked({ world, data: wish(0, { cardId: card.id, qty: '2' }) })
    expect(previewRecord(booking).payMoney).toBe(25) // one use was left
    const reservation = reserve(world, booking)
    expect(cardRecord(card)).toMatchObject({ residueSize: 0, status: 2 })
    expect(() => bookingAsked({ world, data: wish(0) })).toThrow('该时段')
    expect(() => bookingAsked({ world, data: wish(1, { cardId: card.id }) })).toThrow('次卡')

    cancelReservation(world, reservation)
    expect(cardRecord(card)).toMatchObject({ residueSize: 1, status: 3 })
    const paid = reserve(world, bookingAsked({ world, data: wish(0) }))
    markPaid(paid)
    expect(() => cancelReservation(world, paid)).toThrow('已付款')
  })

  it('keep to the limit of a card', () => {
    const world = worldById('booking-limit')
    issueCard(world, offerAsked('2312'))
    const cardId = cardsOf(world)[0].id
    reserve(world, bookingAsked({ world, data: wish(0, { cardId, qty: '2' }) }))
    expect(() => bookingAsked({ world, data: wish(1, { cardId }) })).toThrow('次卡')
  })
})
