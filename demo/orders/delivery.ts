import type { Product } from '../catalogue/products'
import type { Store } from '../catalogue/stores'
import type { Point } from '../maps/ground'
import type { PurchaseLine } from './purchase'
import Big from 'big.js'
import { toPoint } from '../maps/ground'
import { placesAround } from '../maps/search'

/** Delivery codes of goods, by the `receivingType` of an order. */
const codes: Record<number, string> = { 1: '2', 2: '5', 3: '3', 4: '4', 5: '6' }

export const wayOf = (code = '2') => Number(Object.keys(codes).find(way => codes[Number(way)] === code))

const codesOf = ({ delivery = '2' }: Product) => delivery.split(',')

export const canReach = ({ sku }: PurchaseLine, receivingType: number) => codesOf(sku.product).includes(codes[receivingType])

/** Every way in which at least one of the lines can reach its buyer. */
export const waysOf = (lines: PurchaseLine[]) => [...new Set(lines.flatMap(({ sku }) => codesOf(sku.product)))].sort()

/** Most pieces that a courier takes along. */
const courierLimits: Record<string, number> = { 1001: 3, 9002: 2 }

export const courierLimit = ({ sku }: PurchaseLine) => courierLimits[sku.product.id]

/** A store with couriers of its own: what they cost, and what an order must be worth. */
interface Courier { fee: number, from: number, cheaperFrom: number, off: number, hours: string }

const couriers: Record<string, Courier> = {
  1: { fee: 6, from: 20, cheaperFrom: 99, off: 6, hours: '08:00-10:00,10:00-12:00,12:00-14:00,14:00-16:00,16:00-18:00,18:00-20:00,20:00-22:00' },
  21: { fee: 5, from: 15, cheaperFrom: 68, off: 3, hours: '07:00-11:00,11:00-15:00,15:00-20:00' },
  22: { fee: 6, from: 50, cheaperFrom: 168, off: 6, hours: '17:00-19:00,19:00-21:00,21:00-23:00' },
  23: { fee: 10, from: 0, cheaperFrom: 80, off: 10, hours: '09:00-12:00,13:00-17:00,17:00-20:00' },
}

const isByCourier = (receivingType: number) => receivingType === 3 || receivingType === 5

/** Couriers ride in the town of their store. */
const isInTown = (address?: string) => !address || address.includes('长沙')

/** When and for how much a store's couriers deliver, as the app reads it; nothing where they do not go. */
export function courierTerms({ id }: Store, receivingType: number, address?: string) {
  const courier = couriers[id]
  if (!courier || !isByCourier(receivingType) || !isInTown(address))
    return
  const { from, cheaperFrom, off, hours } = courier
  const isFlash = receivingType === 3
  const week = Object.fromEntries(['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'].map(day => [`${day}TimeSlots`, hours]))
  return JSON.stringify({
    daysInAdvance: isFlash ? 1 : 3,
    lagTime: isFlash ? 30 : 120,
    deliveryType: isFlash ? 1 : 0,
    ...week,
    orderStartPrice: from,
    fullDiscountPrice: cheaperFrom,
    deliveryDeratePrice: off,
  })
}

/** What bringing the lines of one store costs. A parcel costs what its dearest goods says. */
export function feeOf({ id }: Store, lines: PurchaseLine[], receivingType: number, money: Big) {
  if (receivingType === 1)
    return new Big(Math.max(0, ...lines.map(({ sku }) => sku.product.deliveryFee ?? 0)))
  const courier = couriers[id]
  if (!courier || !isByCourier(receivingType) || !lines.length)
    return new Big(0)
  return new Big(courier.fee).minus(money.gte(courier.cheaperFrom) ? courier.off : 0)
}

/** Counters where a store's orders can be collected: places of the town. */
const counters: Record<string, { places: string[], hours: string }> = {
  3: { places: ['东渠家居城', '望溪生活广场', '小满便利店'], hours: '09:30-21:30' },
  21: { places: ['麦垄手工面包房', '望溪生活广场'], hours: '07:00-21:00' },
  22: { places: ['梧桐里精酿小馆'], hours: '17:00-23:00' },
  23: { places: ['青屿洗护生活馆', '云麓超市'], hours: '09:00-20:00' },
}

/** The pick-up points of a store around a place, the nearest first. */
export function pickupPoints(storeId: string, near: Point, word = '') {
  const { places = [], hours = '' } = counters[storeId] ?? {}
  return placesAround(near, word).filter(({ title }) => places.includes(title)).map(({ id, title, address, location, _distance }, i) => ({
    id: `${storeId}-${id}`,
    storeId,
    name: title,
    distance: _distance,
    businessHours: hours,
    detailedAddress: address,
    location: `${location.lng},${location.lat}`,
    ...(i ? {} : { labelName: '离您最近', labelBackgroundColor: '#fff1e6', labelTextColor: '#fa6400' }),
  }))
}

export type PickupPoint = ReturnType<typeof pickupPoints>[number]

/** A point by its id; towns repeat, so that the one around the middle stands for all of them. */
export function pickupPointById(id: string) {
  return pickupPoints(id.split('-')[0], toPoint({ x: 0, y: 0 })).find(point => point.id === id)
}
