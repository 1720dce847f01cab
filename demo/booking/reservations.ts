/*
 * Turns a request for a service into a booking and carries the reservation from unpaid to usable
 * and review, or to closed. `bookingAsked` checks the request, `reserve` puts the result at the
 * head of the world's list, and `payReservation` starts a payment that ends in `markPaid`. Timers
 * and payment callbacks change the very object in that list, so replacing it by a copy would cut
 * it off from them. Amounts are not stored: `previewRecord` works them out anew for the preview,
 * the order and the payment. A booking's card is the held card itself, whose `uses` are added and
 * removed here.
 */
import type { Order } from '../../src/common/api/orders'
import type { AppointmentOrder, AppointmentPreview } from '../../src/common/api/reservations'
import type { Plain } from '../../src/common/utils/code'
import type { Sku } from '../catalogue/products'
import type { DemoRequest } from '../routes'
import type { World } from '../world'
import type { HeldCard } from './time-cards'
import { randomInt } from 'node:crypto'
import { shopperOf } from '../account/shopper'
import { knownReceiver, receiversOf } from '../addresses'
import { roundMoney } from '../catalogue/money'
import { giveBackStock, stockOf, takeStock } from '../catalogue/stock'
import { storeById } from '../catalogue/stores'
import { dateTime, hoursFromNow } from '../catalogue/time'
import { storeDetail } from '../nearby/stores'
import { paymentByCode } from '../payments'
import { startPayment } from '../payments/pay'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { classAt, classesOn, dayFromNow, homeVisitFee, openDays, serviceAsked, staff, typesOf } from './services'
import { cardsOf, usesFor } from './time-cards'

/**
 * The order counts: a state above `unpaid` means that the reservation was paid, which is how the
 * past ones get their write-off codes.
 */
export const states = { closed: -1, unpaid: 0, usable: 1, toReview: 2, completed: 3 }

/** What a shopper wants, once the store has found it possible. */
export interface Booking {
  sku: Sku
  count: number
  member: typeof staff[number]
  day: string
  time: ReturnType<typeof classAt>
  /** Absent for a service in the store. */
  home?: { name: string, phone: string, nameExt: string, address: string }
  remark?: string
  /** The card, and how many of the services it pays for. The others cost money. */
  card?: { held: HeldCard, uses: number }
}

export interface Reservation extends Booking {
  id: string
  state: number
  failState: number
  /**
   * In milliseconds. It also marks this reservation's entries in the card's `uses`, and `close`
   * finds them by it, so it must not change.
   */
  createdAt: number
  writeOffCode?: string
  /** Names the last payment that was begun for it. */
  paycode?: string
}

/**
 * Days are counted from now: the first row was made 0.005 days, about 7 minutes, ago, and the
 * third, for a service 3 days back, 4.3 days ago.
 */
function pastReservations(world: World): Reservation[] {
  const [home] = receiversOf(world)
  const rows: [state: number, skuId: string, inDays: number, member: number, hour: number, more?: Partial<Reservation>][] = [
    [states.unpaid, '900601', 3, 0, 16, { home, remark: '袖口有油渍，麻烦重点处理' }],
    [states.usable, '900701', 2, 1, 18, { count: 2 }],
    [states.toReview, '900602', -3, 0, 10, { home }],
    [states.completed, '900701', -12, 2, 15],
    [states.closed, '900601', -20, 3, 17, { failState: 2 }],
  ]
  return rows.map(([state, skuId, inDays, member, hour, more], i) => ({
    id: String(8105 - i),
    state,
    failState: 0,
    createdAt: Date.now() - (i ? Math.max(0, -inDays) + 1.3 : 0.005) * 86_400_000,
    writeOffCode: state > states.unpaid ? String(5_204_718_360 + i * 7919) : undefined,
    sku: serviceAsked(skuId),
    count: 1,
    member: staff[member],
    day: dayFromNow(inDays),
    time: classAt(staff[member], hour),
    ...more,
  }))
}

/** The shopper's reservations, the newest first. */
export const reservationsOf = defineState((world): Reservation[] => isNewcomer(world) ? [] : pastReservations(world))

export function reservationAsked(world: World, id: unknown) {
  const reservation = reservationsOf(world).find(reservation => reservation.id === String(id))
  if (!reservation)
    throw new Refusal('预约订单不存在')
  return reservation
}

export function freeClasses(world: World, member: Booking['member'], day: string) {
  // No filter by member is needed, since a class id begins with the staff id: 7110 is ten o'clock
  // with 71 alone. Closed reservations give their time back.
  const taken = reservationsOf(world).filter(one => one.day === day && one.state !== states.closed).map(({ time }) => time.id)
  return classesOn(member, day).filter(({ id }) => !taken.includes(id))
}

function cardAsked(world: World, cardId: unknown, sku: Sku, count: number) {
  const held = cardsOf(world).find(({ id }) => id === String(cardId))
  if (!held || !usesFor(held, sku))
    throw new Refusal('该次卡不可用于本次预约')
  // The card may cover a part only: with 3 services asked and 2 uses left, it pays for 2 and the
  // third costs money. The check above has already ruled out 0.
  return { held, uses: Math.min(count, usesFor(held, sku)) }
}

export function bookingAsked({ world, data }: Pick<DemoRequest, 'world' | 'data'>): Booking {
  const sku = serviceAsked(data.skuId)
  const count = Number(data.qty)
  // A missing or unreadable quantity becomes NaN and is refused here as well. Stock is only
  // compared; `reserve` takes it.
  if (!Number.isInteger(count) || count < 1 || count > stockOf(world, sku))
    throw new Refusal('预约数量不正确')
  if (!typesOf(sku.product).includes(String(data.appointmentType)))
    throw new Refusal('请选择服务方式')
  const member = staff.find(({ id }) => id === String(data.staffId))
  const day = String(data.wordTime)
  // `openDays` is asked first because `classesOn` would offer hours for any text: an invalid date
  // has no weekday that could match a day off.
  const time = member && openDays().includes(day) && freeClasses(world, member, day).find(({ id }) => id === String(data.classId))
  // Both sides are text that begins with the date, so they compare in order of time. The end
  // counts, not the beginning: at 14:30 the class from 14:00 to 15:00 can still be booked.
  if (!time || `${day} ${time.endTime}` <= hoursFromNow(0))
    throw new Refusal('该时段已不可预约，请重新选择')
  const home = String(data.appointmentType) === '2' ? knownReceiver(world, data.receivedId) : undefined
  // The receiver is copied, so a later change to its fields leaves the booking as it was made.
  return { sku, count, member, day, time, home: home && { ...home }, remark: data.remarks, card: data.cardId && cardAsked(world, data.cardId, sku, count) }
}

export function previewRecord({ sku, count, member, day, time, home, card }: Booking) {
  // The fee is charged once per booking, whatever the count, and no card pays it. At a price of
  // 30, 3 services at home with 2 card uses give `moneyAll` 90 and `payMoney` 30 + 8 = 38.
  const appointmentMoney = home ? homeVisitFee : 0
  return {
    servicePhoto: sku.cover,
    serviceName: sku.product.name,
    serviceSpec: sku.spec,
    servicePrice: sku.price,
    moneyAll: roundMoney(sku.price * count),
    appointmentType: home ? 2 : 1,
    appointmentMoney,
    payMoney: roundMoney(sku.price * (count - (card?.uses ?? 0)) + appointmentMoney),
    staffName: member.staffNickname,
    appointmentTime: day,
    appointmentTimeStr: `${time.beginTime}-${time.endTime}`,
    addressDetail: home && `${home.nameExt} ${home.address}`,
  } satisfies Plain<AppointmentPreview>
}

/** `receivingStatus` of the order beneath a reservation, by the reservation's state. */
const orderStatus: Record<number, number> = { [states.closed]: 5, [states.unpaid]: 0, [states.usable]: 10, [states.toReview]: 3, [states.completed]: 4 }

const orderIdOf = ({ id }: Reservation) => `YY${id}`

/** The reservation whose order this is, if it is one's. */
export const reservationOf = (world: World, orderId: unknown) => reservationsOf(world).find(one => orderIdOf(one) === orderId)

/** The order beneath a reservation. */
export function orderBeneath(world: World, reservation: Reservation) {
  const { sku: { product }, state, paycode, createdAt } = reservation
  const { moneyAll, payMoney } = previewRecord(reservation)
  const mode = paycode ? paymentByCode(world, paycode).mode : undefined
  return {
    id: orderIdOf(reservation),
    orderId: orderIdOf(reservation),
    storeId: product.store,
    receivingStatus: orderStatus[state],
    orderPayType: mode?.type,
    orderPayName: mode?.name,
    payId: paycode,
    orderMoney: moneyAll,
    orderMoneyPay: payMoney,
    createTime: dateTime(createdAt),
  } satisfies Plain<Order>
}

export function reservationRecord(request: DemoRequest, reservation: Reservation) {
  const { id, state, failState, sku, count, home, remark, writeOffCode, createdAt } = reservation
  const store = storeDetail(request, storeById(sku.product.store)!)
  const shopper = shopperOf(request.world)
  return {
    ...previewRecord(reservation),
    id,
    orderId: orderIdOf(reservation),
    state,
    receivingStatus: orderStatus[state],
    failState,
    serviceId: sku.product.id,
    serviceCount: count,
    storeId: store.id,
    storeName: store.name,
    storeLogo: store.logo,
    storeAddressDetail: store.licenseAddrText,
    params: { store: { location: store.location } },
    userName: home?.name ?? shopper.nickname,
    userPhone: home?.phone ?? shopper.phone,
    remark,
    writeOffCode,
    payCode: `${dateTime(createdAt).replace(/\D/g, '')}${id}`,
    createTime: dateTime(createdAt),
  } satisfies Plain<AppointmentOrder>
}

/** The demo's stores give a service soon after it is paid, whatever day was booked. */
const servingMs = 3 * 60_000
const payingMs = 30 * 60_000

const stockLines = ({ sku, count }: Booking) => [{ skuId: sku.id, quantity: count }]

/**
 * Undoes `reserve`. The reservation must still be unpaid: a second call would give the stock back
 * twice, and `indexOf` could yield -1, so that `splice` removes another booking's use from the end
 * of the list.
 */
function close(world: World, reservation: Reservation) {
  Object.assign(reservation, { state: states.closed, failState: 1 })
  giveBackStock(world, stockLines(reservation))
  const { card, createdAt } = reservation
  card?.held.uses.splice(card.held.uses.indexOf(createdAt), card.uses)
}

/** Holds the time, the stock and the card's uses until the reservation is paid or closed. */
export function reserve(world: World, booking: Booking) {
  // Comes first, so that if it throws, neither a card use nor a reservation is left behind.
  takeStock(world, stockLines(booking))
  const all = reservationsOf(world)
  // Closed reservations stay in the list, so its length only grows and no id is given twice. A
  // newcomer's first is 8201.
  const reservation: Reservation = { ...booking, id: String(8201 + all.length), state: states.unpaid, failState: 0, createdAt: Date.now() }
  // One entry for each service that the card pays for, all with the same time and side by side, as
  // `close` removes them in one cut.
  booking.card?.held.uses.push(...Array.from({ length: booking.card.uses }, () => reservation.createdAt))
  all.unshift(reservation)
  // The state is read when the timer fires, so a reservation paid or cancelled meanwhile is left
  // alone. `unref` lets the process end without waiting for the half hour.
  setTimeout(() => reservation.state === states.unpaid && close(world, reservation), payingMs).unref()
  return reservation
}

export function markPaid(reservation: Reservation) {
  // Several payments may be under way for one reservation, and each can call this. Only the first
  // counts: a repeat draws no new code and starts no second timer.
  if (reservation.state !== states.unpaid)
    return
  Object.assign(reservation, { state: states.usable, writeOffCode: String(randomInt(1e9, 1e10)) })
  setTimeout(() => reservation.state = states.toReview, servingMs).unref()
}

export function cancelReservation(world: World, reservation: Reservation) {
  if (reservation.state !== states.unpaid)
    throw new Refusal(reservation.state === states.closed ? '订单已关闭' : '订单已付款，不能取消')
  close(world, reservation)
}

/** Begins to pay a reservation. A former payment of it stays as it is, and may still be paid. */
export function payReservation(request: Pick<DemoRequest, 'world' | 'data' | 'headers'>, reservation: Reservation) {
  const { payMoney: money, serviceName: title } = previewRecord(reservation)
  const answer = startPayment(request, { money, title, onPaid: () => markPaid(reservation) })
  reservation.paycode = answer.paycode
  return answer
}

/** Pays a reservation that was left unpaid. */
export function repayReservation(request: Pick<DemoRequest, 'world' | 'data' | 'headers'>, reservation: Reservation) {
  if (reservation.state === states.closed)
    throw new Refusal('订单已关闭，请重新预约')
  return reservation.state === states.unpaid ? payReservation(request, reservation) : { paycode: reservation.paycode, state: '1' } // nothing is left to pay
}
