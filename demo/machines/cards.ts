/*
 * Merges beer cards bought through orders with cards kept in the world's state, and runs the queue
 * in which deposited cards are paid back. A card without updateTime is not deposited yet; with one
 * it stands in the queue until freedTime is set. depositCard drives it all: it pays the cards
 * already queued, credits the new card's price, stamps the card and moves a bought one from the
 * orders into the kept list.
 */
import type { LiquorCard } from '../../src/common/api/beer'
import type { Order } from '../orders/order'
import type { Known } from '../records'
import type { World } from '../world'
import { moveMoney } from '../account/wallet'
import { roundMoney } from '../catalogue/money'
import { productById } from '../catalogue/products'
import { hoursFromNow } from '../catalogue/time'
import { ordersOf } from '../orders'
import { moveOn, states } from '../orders/order'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { daysAgo } from './ground'

type Card = Known<LiquorCard, { orderId: string, commodityName: string, deputyMoneyPay: number, createTime: string }> & {
  /** What the queue has given back so far, and when the last of it came. */
  freed: number
  freedTime?: string
}

/** The share of a queued card that is freed whenever another card joins. */
const freedShare = 0.1

const keptCardsOf = defineState((world): Card[] => isNewcomer(world)
  ? []
  : [
      { id: 504, orderId: 'LC20260504', commodityName: '鲜啤畅饮卡 10杯', deputyMoneyPay: 158, createTime: daysAgo(1), freed: 0 },
      { id: 503, orderId: 'LC20260503', commodityName: '精酿尝鲜卡 5杯', deputyMoneyPay: 89.9, createTime: daysAgo(6), freed: 0 },
      { id: 502, orderId: 'LC20260502', commodityName: '鲜啤储值卡 200元', deputyMoneyPay: 200, createTime: daysAgo(45), updateTime: daysAgo(44), freed: 57 },
      { id: 501, orderId: 'LC20260501', commodityName: '鲜啤储值卡 300元', deputyMoneyPay: 300, createTime: daysAgo(131), updateTime: daysAgo(130), freed: 300, freedTime: daysAgo(61) },
    ])

const isCardOrder = ({ deputys }: Order) => deputys.every(({ prodId }) => productById(prodId)?.kind === 'beerCard')

/** A paid order of beer cards is a card that waits. Its refund takes the card away; its deposit completes the order. */
const waitingOrders = (world: World) => ordersOf(world).filter(order => order.receivingStatus === states.toUse && isCardOrder(order))

/**
 * Bought cards are built anew from their orders on each call, so a change to such an object is
 * lost unless the object is also pushed to the kept cards.
 */
export function cardsOf(world: World): Card[] {
  const bought = waitingOrders(world).map(({ id, orderId, deputys, orderMoneyPay, createTime }) => (
    { id: Number(id), orderId, commodityName: deputys[0].commodityName, deputyMoneyPay: orderMoneyPay, createTime, freed: 0 }
  ))
  // The dates are compared as text, newest first. The spread makes a new array, so the kept list
  // is not reordered.
  return [...bought, ...keptCardsOf(world)].sort((a, b) => b.createTime.localeCompare(a.createTime))
}

/** The deposited cards, the one that joined last first. */
export const queueOf = (world: World) => keptCardsOf(world).filter(({ updateTime }) => updateTime).sort((a, b) => b.updateTime!.localeCompare(a.updateTime!))

/**
 * Each queued card gets a tenth of its price, the last part cut to what is left. Card 502 costs
 * 200 and has 57 back: seven deposits add 20 each and bring it to 197, the eighth adds 3 and ends
 * it.
 */
function advanceQueue(world: World) {
  for (const card of queueOf(world).filter(({ freedTime }) => !freedTime)) {
    const amount = roundMoney(Math.min(card.deputyMoneyPay * freedShare, card.deputyMoneyPay - card.freed))
    moveMoney(world, { strategy: 'diyongquan', amount, type: 'reward', remark: '排队免单奖励' })
    card.freed = roundMoney(card.freed + amount)
    if (card.freed >= card.deputyMoneyPay)
      card.freedTime = hoursFromNow(0)
  }
}

export function depositCard(world: World, id: unknown) {
  const card = cardsOf(world).find(card => String(card.id) === String(id))
  if (!card)
    throw new Refusal('酒卡不存在')
  if (card.updateTime)
    throw new Refusal('该酒卡已存入酒窖')
  // This must run before updateTime is set, or a kept card would already count as queued and free
  // a share of itself.
  advanceQueue(world)
  moveMoney(world, { strategy: 'jiujiao', amount: card.deputyMoneyPay, type: 'topUp', remark: '酒卡充值' })
  card.updateTime = hoursFromNow(0)
  const order = waitingOrders(world).find(({ orderId }) => orderId === card.orderId)
  if (order) {
    moveOn(order, states.completed)
    // A completed order no longer yields a card in waitingOrders, so the stamped card has to be
    // kept here to stay in the list, and it appears there once.
    keptCardsOf(world).push(card)
  }
}
