import type { World } from '../world'
import type { Order, OrderState } from './order'
import type { Purchase } from './purchase'
import { dateTime } from '../catalogue/time'
import { enter, states } from './order'
import { priceOrder } from './pricing'
import { lineOf } from './purchase'
import { writeOrder } from './write'

interface PastOrder {
  lines: [skuId: string, count: number][]
  state: OrderState
  daysAgo: number
  way?: number
  pay?: [type: string, name: string]
}

const balance: [string, string] = ['SYS', '余额支付']
const wechat: [string, string] = ['WX', '微信支付']

/** One order in every state, so that each tab of the order list has something to show. */
const past: PastOrder[] = [
  { lines: [['300601', 1]], state: states.toPay, daysAgo: 0.01, pay: wechat },
  { lines: [['400101', 1]], state: states.toPay, daysAgo: 0.3, pay: ['OFFLINE', '银行转账'] },
  { lines: [['200401', 1]], state: states.toPay, daysAgo: 0.4, pay: ['CASH', '货到付款'] },
  { lines: [['100801', 1], ['100401', 2]], state: states.toShip, daysAgo: 0.6 },
  { lines: [['900101', 2]], state: states.toUse, daysAgo: 0.7, way: 2 },
  { lines: [['500102', 1]], state: states.toReceive, daysAgo: 2, pay: wechat },
  { lines: [['300101', 1], ['300201', 1]], state: states.toReview, daysAgo: 6 },
  { lines: [['600101', 1]], state: states.refunding, daysAgo: 7 },
  { lines: [['200101', 2]], state: states.completed, daysAgo: 21, pay: wechat },
  { lines: [['400201', 1]], state: states.closed, daysAgo: 30 },
]

const day = 86_400_000

/** The states that an order has gone through before it reached this one, each with its share of the time since. */
const roads: Partial<Record<OrderState, OrderState[]>> = {
  [states.toShip]: [states.toShip],
  [states.toUse]: [states.toUse],
  [states.toReceive]: [states.toShip, states.toReceive],
  [states.toReview]: [states.toShip, states.toReceive, states.toReview],
  [states.completed]: [states.toShip, states.toReceive, states.completed],
  [states.refunding]: [states.toShip, states.refunding],
}

function write(world: World, { lines, state, daysAgo, way = 1, pay: [orderPayType, orderPayName] = balance }: PastOrder): Order {
  const created = Date.now() - daysAgo * day
  const purchase: Purchase = { lines: lines.map(([skuId, count]) => lineOf(skuId, count)), receivingType: way, receivedId: '1', coupons: [] }
  const [group] = priceOrder(world, purchase).groups
  const order = writeOrder(world, group, purchase)
  Object.assign(order, { createTime: dateTime(created), orderPayType, orderPayName })
  roads[state]?.forEach((step, i, { length }) => enter(order, step, created + i / length * daysAgo * day * 0.8 + 60_000))
  order.receivingStatus = state
  return order
}

/** What the shopper ordered before he opened the demo. */
export const pastOrders = (world: World) => past.map(order => write(world, order))
