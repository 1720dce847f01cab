/*
 * Turns one store's priced share of a checkout into an order that is still to be paid. The caller
 * passes the group with its sums already worked out, how and where the goods are received, and the
 * buyer's details, from which the store's id picks the right entries. Nothing is saved here: the
 * finished order is just returned. The only state kept between calls is the running number.
 */
import type { World } from '../world'
import type { PickupPoint } from './delivery'
import type { Order } from './order'
import type { PricedGroup } from './pricing'
import type { Purchase } from './purchase'
import { randomInt } from 'node:crypto'
import { receiverById } from '../addresses'
import { dateTime } from '../catalogue/time'
import { total } from './money'
import { states } from './order'
import { lineRecord } from './preview'

/** What a buyer says about an order besides its goods; the first three by store. */
export interface OrderDetails {
  remarks?: Record<string, string>
  /** When couriers shall come: "2026-05-20 10:00-12:00". */
  times?: Record<string, string>
  /** Where and when the buyer picks it up. */
  pickups?: Record<string, { point?: PickupPoint, time: string }>
  /**
   * Used only if no receiver with a phone was looked up.
   */
  contactPhone?: string
}

/**
 * Turns 0 into undefined, so an order without a reduction carries no amount at all instead of a
 * zero.
 */
const orUndefined = (amount: number) => amount || undefined

/**
 * Shared by all worlds and raised before use, so the first order is 880001. It starts over with
 * the process.
 */
let lastNumber = 880_000

/** The order that one store's part of a checkout becomes. */
export function writeOrder(world: World, group: PricedGroup, { receivingType, receivedId }: Purchase, details: OrderDetails = {}): Order {
  const { store } = group
  const { id, type, name, logo, hasOwn } = store
  // Types 2 and 4 look up no address, which leaves the receiver's name and address undefined.
  const receiver = receivingType === 2 || receivingType === 4 ? undefined : receiverById(world, receivedId)
  const { point, time } = details.pickups?.[id] ?? {}
  // Lands in exactly one field: orderFreight for type 1, orderDeliveryfee for the others.
  const fee = group.fee.toNumber()
  const number = String(++lastNumber)
  return {
    id: number,
    orderId: `${dateTime(Date.now()).replace(/\D/g, '')}${randomInt(1000, 9999)}`,
    storeId: id,
    storeName: name,
    store: { id, type, name, logo, hasOwn },
    receivingStatus: states.toPay,
    receivingType,
    orderRefundStatus: 0,
    orderPayType: '',
    orderPayName: '',
    payId: '',
    predictTime: time,
    distributionTime: details.times?.[id],
    deliverAddress: point && `${point.name} ${point.detailedAddress}`,
    deliverPhone: point && store.customerServiceUrl,
    location: point?.location,
    receivingName: receiver?.name,
    receivingPhone: receiver?.phone ?? details.contactPhone,
    receivingAddress: receiver && `${receiver.nameExt} ${receiver.address}`,
    orderMoney: group.money.toNumber(),
    orderMoneyCoupon: orUndefined(group.reduction.plus(group.coupon?.worth ?? 0).toNumber()),
    orderFreight: receivingType === 1 ? fee : undefined,
    orderDeliveryfee: receivingType === 1 ? undefined : fee,
    orderMoneyCouponSys: orUndefined(group.platformPart.toNumber()),
    orderMoneyDeduction: orUndefined(total(group.sold.map(line => line.deducted)).toNumber()),
    orderMoneyPay: group.toPay.toNumber(),
    orderRemarks: details.remarks?.[id],
    createTime: dateTime(Date.now()),
    deputys: group.sold.map((line, i) => ({ id: `${number}${i + 1}`, deputyId: `${number}${i + 1}`, ...lineRecord(line), refundStatus: 0, status: 0 })),
  }
}
