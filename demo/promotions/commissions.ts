/*
 * Works out what a shopper earns on the orders of their fans. Fans with a world of their own
 * contribute the orders in it; the others get one invented order apiece, made by `pastOrder` and
 * looked up by fan id. `commissionsOf` joins both kinds, derives state and amount from the order
 * as it is now, and moves money for newly paid ones, so reading the list has a side effect.
 * `turnoverOf` sums over that result.
 */
import type { TeamOrder, TeamRewardLog } from '../../src/common/api/team-orders'
import type { Plain } from '../../src/common/utils/code'
import type { Order } from '../orders'
import type { World } from '../world'
import type { Fan } from './fans'
import { shopperOf } from '../account/shopper'
import { moveMoney } from '../account/wallet'
import { roundMoney } from '../catalogue/money'
import { shopper } from '../catalogue/people'
import { products } from '../catalogue/products'
import { dateTime, dayMs } from '../catalogue/time'
import { enter, ordersOf, states } from '../orders'
import { defineState } from '../world'
import { commissionPercent, fansOf } from './fans'

export const commissionStates = { pending: 0, paid: 1, cancelled: 2 }

const sold = products.filter(({ offSale, skus, zone }) => !offSale && !zone && skus[0].price > 20 && skus[0].price < 300)

/** An order of a fan from before the demo opened, some time after they came. */
function pastOrder(fan: Fan, i: number) {
  const joined = new Date(fan.createTime).getTime()
  // The order falls 30% to 75% of the way from joining to now. With `i` 2 and a fan who joined 10
  // days ago, the share is 0.6 and the order is 4 days old.
  const time = joined + (Date.now() - joined) * (0.3 + i % 4 * 0.15)
  const { name, pictures, skus: [sku], id, groupBuy } = sold[i * 5 % sold.length]
  const count = 1 + i % 2
  const coupon = i % 3 ? undefined : 5
  const isCollected = i % 8 === 5
  const order = {
    id: String(70_001 + i),
    orderId: `${dateTime(time).replace(/\D/g, '')}${7001 + i}`,
    receivingType: isCollected ? 2 : 1,
    receivingName: `${'陈林王周许'[i % 5]}**`,
    receivingPhone: `139****${fan.userName.slice(-4)}`,
    receivingAddress: isCollected ? '长沙市岳麓区 麓谷自提点' : '湖南省长沙市岳麓区****',
    orderFreight: 0,
    orderMoneyCoupon: coupon,
    orderMoneyPay: roundMoney(sku.price * count - (coupon ?? 0)),
    createTime: dateTime(time),
    deputys: [{
      id: String(80_001 + i),
      deputyId: String(80_001 + i),
      commodityId: id,
      commoditySpecId: sku.id,
      commodityName: name,
      commodityUrl: pictures[0],
      commoditySpecName: sku.spec,
      commodityCount: count,
      deputyMoney: sku.price,
    }],
    orderMold: groupBuy ? 2 : 1,
    orderGroupNum: groupBuy?.people,
    orderGroupNowNum: groupBuy?.people,
    orderGroupUserPhotos: groupBuy && Array.from({ length: groupBuy.people }, (_, seat) => shopper(i + seat).photo),
  } satisfies Partial<Plain<TeamOrder>> as unknown as Order // all that its inviter is shown
  // Indexes 3, 10, 17 and so on are closed before payment, and so have no payment fields or later
  // states.
  if (i % 7 === 3)
    return { ...order, receivingStatus: states.closed }
  Object.assign(order, { orderPayType: 'WX', orderPayName: '微信支付', payId: `PAY${time.toFixed()}` })
  // Replays the states in order, leaving out those still ahead. An order 4 days old has passed 0,
  // 0.6 and 3 days, so `toReview` is the last one entered.
  for (const [state, days] of [[states.toShip, 0], [states.toReceive, 0.6], [states.toReview, 3], [states.completed, 10]] as const) {
    if (time + days * dayMs <= Date.now())
      enter(order, state, time + days * dayMs)
  }
  return order
}

/**
 * Keyed by fan id, because positions in `fansOf` shift when new fans join in front.
 */
const pastOrdersOf = defineState(world => new Map(fansOf(world).filter(fan => !fan.world).map((fan, i) => [fan.id, pastOrder(fan, i)])))

/**
 * Closed is tested first: the closed orders made above have no `receivingTime` and would otherwise
 * count as pending.
 */
const stateOf = ({ receivingStatus, receivingTime }: Order) =>
  receivingStatus === states.closed ? commissionStates.cancelled : receivingTime ? commissionStates.paid : commissionStates.pending

/**
 * Remembers the order objects themselves, so paying once depends on `ordersOf` handing out the
 * same objects at each look.
 */
const booked = new WeakSet<Order>()

/** The commission on each order of a shopper's fans, the newest first. What has become due since the last look is paid out. */
export function commissionsOf(world: World) {
  const { nickname, phone, levelName } = shopperOf(world)
  return fansOf(world).flatMap(fan => (fan.world ? ordersOf(fan.world) : [pastOrdersOf(world).get(fan.id)!]).map((order) => {
    const [state, money] = [stateOf(order), roundMoney(order.orderMoneyPay * commissionPercent / 100)]
    // Commissions from past fans can be listed as paid, but move no money here.
    if (fan.world && state === commissionStates.paid && !booked.has(order)) {
      booked.add(order)
      moveMoney(world, { strategy: 'yue', amount: money, type: 'commission', remark: `订单佣金：${fan.userNickname}` })
    }
    return {
      id: order.id,
      userId: fan.id,
      userPhoto: fan.userPhoto,
      userNickName: fan.userNickname || '微信用户',
      userName: fan.userName,
      userLevelName: fan.levelName,
      targetNickName: nickname,
      targetUserName: phone,
      targetLevelName: levelName,
      money,
      state,
      receivingStatus: order.receivingStatus,
      params: { order },
    } satisfies Omit<Plain<TeamRewardLog>, 'params'> & { userId: string, params: { order: Order } }
  })).sort((a, b) => b.params.order.createTime.localeCompare(a.params.order.createTime))
}

type Commission = ReturnType<typeof commissionsOf>[number]

/** What was bought in orders that still stand. */
export const turnoverOf = (commissions: Commission[]) =>
  roundMoney(commissions.reduce((sum, { state, params }) => sum + (state === commissionStates.cancelled ? 0 : params.order.orderMoneyPay), 0))
