import type { DeductionOption, OrderCoupon, OrderGroup, OrderLine, OrderPreview, PricedOrder } from '@/common/api/checkout'
import type { Submission } from '@/common/checkout'
import type { Plain } from '@/common/utils/code'
import { describe, expect, it } from 'vitest'
import { checkBest, chosenCoupons, deductionMap, deductionTotal, isShipped, missingIn, modesFor, orderFields, splitLines, toggleDeduction, wayOf, ways, worthOf } from '@/common/checkout'
import { withCodes } from '@/common/utils/code'
import { seatsLeft } from '@/components/goods/group-seats/seats-left'

const line = (more: Partial<Plain<OrderLine>> = {}) => withCodes<OrderLine>({
  commodityId: 1,
  commoditySpecId: 11,
  commodityName: '',
  commodityUrl: '',
  commoditySpecName: '',
  commodityCount: 1,
  deputyMoney: 10,
  isFlash: 1,
  basketId: 5,
  ...more,
})

const group = (more: Partial<OrderGroup> = {}): OrderGroup =>
  ({ id: 1, storeId: 's1', storeName: '', storeLogo: '', orderMoney: 30, deputys: [line()], ...more })

const previewOf = (...orderVos: OrderGroup[]): OrderPreview =>
  ({ orderVos, money: 30, moneyDis: 0, couponMoney: 0, moneyDeduction: 0, freight: 0, deliveryfee: 0, payMoney: 30 })

it.each([['2', 1], ['5', 2], ['3', 3], ['4', 4], ['6', 5], [3, 3], [undefined, 1], ['9', 1]])('delivery code %s is way %s', (code, way) =>
  expect(wayOf(code)).toBe(way))

it('offers the ways of delivery in one order, whatever the server says first', () =>
  expect(modesFor(['2', '5', '4', '6', '3']).map(({ value }) => value)).toEqual([ways.flash, ways.local, ways.express, ways.selfPickup]))

describe('the lines of a store', () => {
  const lines = [line(), line({ isFlash: 0 }), line({ commodityCount: 3, flashDeliveryLimit: 2 }), line({ commodityCount: 2, flashDeliveryLimit: 2 })]

  it.each([
    ['flash delivery takes only so many', ways.flash, [2, 1, 1]],
    ['no other way has limits', ways.express, [3, 1, 0]],
  ])('%s', (_, way, counts) => {
    const { buyable, unavailable, overLimit } = splitLines(group({ deputys: lines }), way)
    expect([buyable, unavailable, overLimit].map(list => list.length)).toEqual(counts)
  })
})

it.each([[[1, 1], true], [[2, 1], true], [[2, 2], false], [[], true]])('a group\'s order with lines of types %j is sent somewhere: %s', (types, isSent) =>
  expect(isShipped(previewOf(group({ deputys: types.map(type => line({ type })) })))).toBe(isSent))

it.each([[3, 1, 2], [3, 3, 0], [3, 4, 0]])('a group of %i with %i members has %i free seats', (groupNum, nowNum, free) =>
  expect(seatsLeft({ groupNum, nowNum })).toBe(free))

describe('accounts that pay part of a line', () => {
  const option = (id: number, deductMoney: number, check = false): DeductionOption => ({ id, strategy: `a${id}`, name: '', icon: '', floatingMoney: deductMoney * 100, deductMoney, check })

  it('are added without binary dust', () => expect(deductionTotal([option(1, 0.1, true), option(2, 0.2, true), option(3, 5)])).toBe(0.3))

  it.each([
    ['alone, the mark moves', true, ['a2']],
    ['together, a mark joins', false, ['a1', 'a2']],
  ])('%s', (_, isSingle, chosen) =>
    expect(toggleDeduction([option(1, 1, true), option(2, 2)], option(2, 2), isSingle).filter(({ check }) => check).map(({ strategy }) => strategy)).toEqual(chosen))

  it('are worth what the points are, or what the server says', () =>
    expect([worthOf(option(1, 2), 50), worthOf(option(1, 2)), worthOf(option(1, 2), 0)]).toEqual([4, 2, 2]))

  it('are sent by specification; a line that refuses them says so', () => {
    const lines = [line({ params: { deductionStrategy: [option(1, 1, true), option(2, 1, true)] } }), line({ commoditySpecId: 12, params: { deductionStrategy: [option(1, 1)] } }), line({ commoditySpecId: 13 })]
    expect(deductionMap(previewOf(group({ deputys: lines })))).toEqual({ 11: 'a1,a2', 12: '' })
  })
})

describe('coupons', () => {
  const coupon = (id: number, money: number, check = false) => withCodes<OrderCoupon>({ id, money, check, couponType: 1, moneyAll: 100 })

  it('begin with the greatest saving', () =>
    expect(checkBest([coupon(1, 5), coupon(2, 15), coupon(3, 9.5)]).map(({ id, check }) => [id, check])).toEqual([[2, true], [3, false], [1, false]]))

  it('are read from the marks of the priced order', () => {
    const order = previewOf(group({ params: { coupon: { couponList: [coupon(7, 1), coupon(8, 1, true)] } } }), group({ storeId: 's2' }))
    expect(chosenCoupons({ order, coupon: [coupon(9, 1, true)] } as PricedOrder)).toEqual({ '': 9, 's1': 8, 's2': undefined })
  })
})

const fig = JSON.stringify({ orderStartPrice: 20 })
const point = { id: 'p1', storeId: 's1', name: '', distance: 1, detailedAddress: '' }

const submission = (more: Partial<Submission> = {}): Submission => ({
  query: { type: '1', skuId: '11', qty: '1' },
  preview: previewOf(group({ fig })),
  way: ways.express,
  address: { id: 'a1' },
  slots: { s1: { date: '2026-05-20', entry: '09:00-12:00' } },
  courierDays: { s1: [{ date: '2026-05-20', daysAhead: 0, weekday: 3, entries: ['09:00-12:00'] }] },
  pickups: {},
  remarks: {},
  contactPhone: '',
  referrerPhone: '',
  payMode: {},
  ...more,
})

describe('an order that is still missing something', () => {
  it.each<[string, Partial<Submission>, string | undefined]>([
    ['nothing', {}, undefined],
    ['an address', { address: undefined }, 'classify.请先添加收货地址再支付'],
    ['an address to exchange', { address: undefined, query: { subareaId: '23' } }, 'checkout.noAddress'],
    ['no address, because it is collected', { address: undefined, way: ways.selfPickup, pickups: { s1: { point, days: [] } } }, undefined],
    ['an address, though there is a phone number', { address: undefined, contactPhone: '1', preview: previewOf(group({ deputys: [line({ type: 2 })] })) }, 'classify.请先添加收货地址再支付'],
    ['a phone number', { preview: previewOf(group({ deputys: [line({ type: 2 })] })) }, 'tools.qsrlxfs'],
    ['a referrer', { preview: previewOf(group({ deputys: [line({ productType: 4 })] })) }, 'checkout.noReferrer'],
    ['a counter', { way: ways.selfPickup }, 'classify.请先选择自提点'],
    ['an hour to collect it', { way: ways.selfPickup, pickups: { s1: { point, days: [{ date: '', isToday: true, weekday: 1, hours: ['09:00'] }] } } }, 'nearby.选择预计到店时间'],
    ['couriers', { way: ways.flash, preview: previewOf(group()) }, 'classify.当前位置不支持闪送'],
    ['couriers of the other kind', { way: ways.local, preview: previewOf(group()) }, 'classify.当前位置不支持配送'],
    ['couriers only for goods that cannot be had anyway', { way: ways.flash, preview: previewOf(group({ fig }), group({ storeId: 's2', deputys: [line({ isFlash: 0 })] })) }, undefined],
    ['some cents', { way: ways.flash, preview: previewOf(group({ fig, orderMoney: 19.99 })) }, 'classify.订单未达起送价'],
    ['an hour', { way: ways.flash, slots: {} }, 'classify.请选择预计送达时间'],
    ['couriers with a free hour for the second store', { way: ways.flash, preview: previewOf(group({ fig }), group({ fig, storeId: 's2' })) }, 'checkout.noCourier'],
    ['all of its goods', { preview: previewOf(group({ deputys: [line({ isFlash: 0 })] })) }, 'classify.以下商品无法购买'],
    ['a way to pay', { payMode: undefined }, 'nearby.请选择支付方式'],
  ])('misses %s', (_, more, missing) => expect(missingIn(submission(more))).toBe(missing))
})

describe('the fields of an order', () => {
  const prices = { couponId: '8', deductionStrategy: '{"11":"jifen"}' }
  const fieldsOf = (more: Partial<Submission>) => orderFields(submission(more), prices, { payId: 1, fromType: 'app' })

  it('hold only what belongs to the way of delivery', () => {
    const pickups = { s1: { point, days: [], time: { date: '2026-05-20', hour: '09:00' } } }
    const express = fieldsOf({ pickups })
    const flash = fieldsOf({ way: ways.flash, pickups })
    const collected = fieldsOf({ way: ways.selfPickup, pickups })
    expect([express.deliveryTimes, express.receivingIds, express.receivingId]).toEqual([undefined, undefined, undefined])
    expect(flash.deliveryTimes).toBe('[{"deliveryTimes":"2026-05-20 09:00-12:00","storeId":"s1","selectTime":"09:00-12:00"}]')
    expect(collected.receivingIds).toBe('[{"receivingId":"p1","storeId":"s1","predictTime":"2026-05-20 09:00"}]')
  })

  it('name the cart lines that can be bought', () => {
    const stores = [group({ deputys: [line(), line({ basketId: 6 })] }), group({ storeId: 's2', deputys: [line({ basketId: 7, isFlash: 0 })] }), group({ storeId: 's3', deputys: [line({ basketId: 8 })] })]
    expect(fieldsOf({ query: { type: '2', basketIds: '5,6,7,8' }, preview: previewOf(...stores) }).basketIds).toBe('5,6,,8')
  })

  it('carry accounts with each specification when there are several', () => {
    const buys = JSON.stringify({ buys: [{ qty: 2, sku: 11 }, { qty: 1, sku: 12 }] })
    const preview = previewOf(group({ deputys: [line(), line({ commoditySpecId: 12, isFlash: 0 })] }))
    const { deductionStrategy, ...fields } = fieldsOf({ query: { type: '3', buys }, preview })
    expect(deductionStrategy).toBeUndefined()
    expect(JSON.parse(fields.buys!)).toEqual({ buys: [{ qty: 2, sku: 11, deductionStrategy: prices.deductionStrategy }] })
  })
})
