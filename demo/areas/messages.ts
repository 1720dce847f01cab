/*
 * Gives the shopper two groups of messages: type 1, system letters kept in the world's state, and
 * type 2, parcel news derived from the orders on each request. Both lists run from newest to
 * oldest, which the group summary relies on when it takes the first as the latest. Reading a
 * letter changes the stored object, so the next unread count is lower; parcel news changes only
 * with its order.
 */
import type { MessageGroup, SystemMessage } from '../../src/common/api/user'
import type { Plain } from '../../src/common/utils/code'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import type { World } from '../world'
import { hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { ordersOf, states } from '../orders'
import { paged, Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

/**
 * Newcomers get this letter alone, dated now. Others find its title and text again at the end of
 * `letters`, which reads it while the module loads, so it has to be declared first.
 */
const welcome: Letter = [0, '欢迎加入', '账号已开通。完善收货地址、设置支付密码后，下单会更快。']

type Letter = [daysAgo: number, title: string, text: string]

/** The first two are unread. */
const letters: Letter[] = [
  [0.1, '优惠券即将到期', '您有优惠券将在近期到期，记得在结算时使用，过期后无法补发。'],
  [1.2, '收藏的商品降价了', '您收藏的商品正在参加限时活动，数量有限，先到先得。'],
  [4, '邀请您评价已收到的商品', '订单已签收。说说使用感受，帮助更多人做出选择。'],
  [7, '退款申请已提交', '商家会在 48 小时内处理，同意后款项将原路退回。'],
  [15, '新设备登录提醒', '您的账号在一台新设备上登录。如非本人操作，请立即修改登录密码。'],
  [28, '会员等级提升', '恭喜成为黄金会员，新的会员权益已经生效。'],
  [30, '订单已关闭', '订单超时未付款，已自动关闭，所用优惠券已退回。'],
  [52, '积分到账', '确认收货获得的积分已到账，可在积分专区兑换商品。'],
  [80, '隐私政策更新', '我们更新了隐私政策，说明了位置信息的使用方式，可在设置中查看全文。'],
  [120, '支付密码设置成功', '请妥善保管支付密码，平台不会以任何理由向您索要。'],
  [200, '手机号绑定成功', '今后可以用这个手机号登录和找回密码。'],
  [250, welcome[1], welcome[2]],
]

/**
 * Index 0 and 1 give state 0, unread, and later ones give 1. The letters must stay sorted by
 * rising `daysAgo`, since nothing sorts them afterwards.
 */
const systemMessagesOf = defineState<Plain<SystemMessage>[]>(world => (isNewcomer(world) ? [welcome] : letters).map(([daysAgo, title, text], index) =>
  ({ id: String(index + 1), title, content: `<p>${text}</p>`, createTime: hoursFromNow(-24 * daysAgo), state: Number(index > 1) })))

/** One for each parcel that has left its store. It is news for as long as the parcel is on its way. */
function logisticsMessagesOf(world: World) {
  // An order without a `deliverTime` has no parcel yet and is skipped. State is 0 while the order
  // waits to be received and 1 afterwards.
  return ordersOf(world).filter(order => order.deliverTime).map((order): Plain<SystemMessage> => ({
    id: `parcel-${order.id}`,
    title: `您购买的${order.deputys[0].commodityName}已发货`,
    content: '',
    createTime: order.deliverTime!,
    state: Number(order.receivingStatus !== states.toReceive),
    params: {
      storeLogo: order.store.logo,
      storeName: order.storeName,
      orderMoney: order.orderMoneyPay,
      commodityName: order.deputys[0].commodityName,
      orderCode: order.orderId,
    },
  })).sort((a, b) => b.createTime.localeCompare(a.createTime))
}

const messagesOf = (world: World, type: string) => type === '1' ? systemMessagesOf(world) : type === '2' ? logisticsMessagesOf(world) : []

function messageAsked(world: World, id: unknown) {
  // Only system letters can be opened or marked by id; the id of a parcel message is refused.
  const message = systemMessagesOf(world).find(message => message.id === id)
  if (!message)
    throw new Refusal('消息不存在')
  return message
}

/** What the shop has to tell the shopper. */
export const routes: Routes = {
  'GET customer/api/message/group/count': ({ world }) => ({
    data: [1, 2].flatMap((type): MessageGroup | [] => {
      // An empty group returns [], which `flatMap` drops, so the summary has no entry for it and
      // `messages[0]` is read only when it exists.
      const messages = messagesOf(world, String(type))
      const unreadCount = messages.filter(({ state }) => !state).length
      return messages.length ? { type, unreadCount, createTime: messages[0].createTime, title: messages[0].title } : []
    }),
  }),
  'GET customer/api/message/list/:type': ({ world, params, data }) => ({ data: paged(messagesOf(world, params.type), data) }),
  'GET customer/api/message/detail/:id': ({ world, params }) => ({ data: messageAsked(world, params.id) }),
  'POST customer/api/message/read/:type': ({ world, data }) => {
    messageAsked(world, data.messageId).state = 1
    return {}
  },
}

export const services: Service[] = [
  { group: 'account', text: '消息中心', icon: 'notification-line', link: toPage('/pages/public/msg/index') },
]
