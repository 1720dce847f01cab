/*
 * Reports whom a shopper has invited and what that earned. The lists are worked out for each
 * request from two sources, the fans and the commissions of the shopper's world. `rewardsOf`
 * merges them into one list of payments, while `teamOf` joins them into members with their
 * turnover. Routes then filter by name, period or state before paging, so totals cover the whole
 * result and not just one page.
 */
import type { AssociatedStore, AssociatedStoreQuery, InviteRewardRecord, InviterInfo } from '../../src/common/api/invite'
import type { Service } from '../decoration/services'
import type { DemoRequest, Routes } from '../routes'
import type { World } from '../world'
import { inviteReward } from '../account/join-inviter'
import { referralsOf } from '../account/referrals'
import { shopperOf } from '../account/shopper'
import { roundMoney } from '../catalogue/money'
import { stores } from '../catalogue/stores'
import { hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { commissionsOf, commissionStates, turnoverOf } from '../promotions/commissions'
import { fansOf } from '../promotions/fans'
import { paged, Refusal } from '../routes'
import { isNewcomer } from '../world'

/** Whether a time lies on one of the days from `first` to `last`. Either may be open. */
const isBetween = (time: string, first = '', last = '') => time >= first && (!last || time.slice(0, 10) <= last)

/**
 * The start is compared with the whole time, the end only with its first 10 characters, the day.
 * An end date thus includes everything that happened on that day. An absent or empty bound leaves
 * its side open.
 */
const isInPeriod = (time: string, data: DemoRequest['data']) => isBetween(time, data['params[beginTime]'], data['params[endTime]'])

type Reward = Required<InviteRewardRecord> & { userId: string, money: number }

/**
 * Merges a fixed reward for each fan with the commissions that are already paid. The 'fan-' prefix
 * keeps the ids of the two kinds apart. A commission is dated by the receipt of its order, so a
 * paid one must have a `receivingTime`. Times sort as text, newest first.
 */
function rewardsOf(world: World) {
  const forFans = fansOf(world).map(({ id, userNickname, createTime }): Reward =>
    ({ id: `fan-${id}`, userId: id, title: `邀请奖励：${userNickname || '微信用户'}`, createTime, money: inviteReward }))
  const forOrders = commissionsOf(world).filter(({ state }) => state === commissionStates.paid).map(({ id, userId, userNickName, params, money }): Reward =>
    ({ id, userId, title: `订单佣金：${userNickName}`, createTime: params.order.receivingTime!, money }))
  return [...forFans, ...forOrders].sort((a, b) => b.createTime.localeCompare(a.createTime))
}

function teamOf(world: World) {
  const commissions = commissionsOf(world)
  // Taking `world` out of the spread keeps the fan's whole state out of the answer. A member's
  // `payMoney` is the turnover of the commissions that carry the fan's id.
  const members = fansOf(world).map(({ world: _, ...fan }) => ({ ...fan, payMoney: turnoverOf(commissions.filter(({ userId }) => userId === fan.id)) }))
  return { members, payMoneyAll: turnoverOf(commissions) }
}

function relatedStores(world: World) {
  // Newcomers have no related stores. For the others the figures grow with the position: the
  // second store (i = 1) is of type 'TEAM', has 86 + 133 = 219 orders, an amount of 219 * 73.4 =
  // 16074.6 and a profit of '1285.53'. Every third store, from the first on, is 'PERSON'.
  return (isNewcomer(world) ? [] : stores.filter(({ type }) => type === 1)).map(({ id, name, logo }, i) => ({
    storeId: id,
    type: (i % 3 ? 'TEAM' : 'PERSON') satisfies AssociatedStoreQuery['type'],
    name,
    logo,
    createTime: hoursFromNow(-24 * (9 + i * 37.3)),
    phone: `400000100${id}`,
    licenseAddrText: `湖南省长沙市岳麓区麓谷大道 ${128 + i * 46} 号`,
    orderCount: 86 + i * 133,
    orderAmount: roundMoney((86 + i * 133) * 73.4),
    profitAmount: String(roundMoney((86 + i * 133) * 5.87)),
  }) satisfies AssociatedStore & { type: string })
}

/** Whom a shopper has invited, and the rewards and commissions for it. */
export const routes: Routes = {
  'GET customer/api/my/fans/count': ({ world }) => {
    const fans = fansOf(world)
    // Today's fans are those from the current day on, with the end left open.
    return { data: { totalFans: fans.length, todayFans: fans.filter(({ createTime }) => isBetween(createTime, hoursFromNow(0).slice(0, 10))).length } }
  },
  'GET customer/api/parent/info': ({ world }) => {
    // A shopper without an inviter gets the three fields undefined instead of a refusal.
    const { inviter } = referralsOf(world)
    const parent = inviter && shopperOf(inviter)
    return { parentHeadUrl: parent?.photo, parentNickName: parent?.nickname, parentPhone: parent?.phone } satisfies InviterInfo
  },
  'GET customer/api/my/fans/list': ({ world, data }) => {
    const rewards = rewardsOf(world)
    const found = teamOf(world).members.filter(({ createTime, userNickname }) => isInPeriod(createTime, data) && userNickname.includes(data.userNickname ?? ''))
    // Here `payMoney` becomes what the shopper earned through the fan, the invite reward plus paid
    // commissions, while the team routes use the same field for turnover. The sum takes in all
    // rewards; the period only decides which fans are listed.
    const rewardFor = (id: string) => roundMoney(rewards.reduce((sum, { userId, money }) => sum + (userId === id ? money : 0), 0))
    return { data: paged(found.map(fan => ({ ...fan, payMoney: rewardFor(fan.id) })), data) }
  },
  'GET customer/api/my/invite/rewards': ({ world, data }) => paged(rewardsOf(world).filter(({ createTime }) => isInPeriod(createTime, data)), data),

  'GET customer/api/team/fans': ({ world, data }) => {
    const { members, payMoneyAll } = teamOf(world)
    return { data: paged(members, data), payMoneyAll }
  },
  'GET customer/api/team/info': ({ world, data }) => {
    const { members, payMoneyAll } = teamOf(world)
    // Each member counts as one, plus their `parentCount`. Members with 0, 2 and 3 make 1 + 3 + 4
    // = 8.
    return { ...paged(members, data), payMoneyAll, teamCount: members.reduce((sum, { parentCount }) => sum + 1 + parentCount, 0) }
  },
  'GET customer/api/team/reward/log/list': ({ world, data }) => {
    // Without a state in the request each commission is compared with its own state, so all pass.
    // The period applies to the creation of the order, unlike in the rewards list, which goes by
    // its receipt.
    const found = commissionsOf(world).filter(({ state, userNickName, params }) =>
      state === Number(data.state ?? state) && userNickName.includes(data.userNickName ?? '') && isInPeriod(params.order.createTime, data))
    // `data` comes after the spread so that it wins over a field of that name. Both it and
    // `orderMoney` describe everything found, not the page.
    return { ...paged(found, data), data: { total: found.length }, orderMoney: turnoverOf(found) }
  },
  'GET customer/api/team/reward/log/:id': ({ world, params }) => {
    const data = commissionsOf(world).find(({ id }) => id === params.id)
    if (!data)
      throw new Refusal('记录不存在')
    return { data }
  },

  'GET customer/api/store/related/list': ({ world, data }) => paged(relatedStores(world).filter(({ type, name, createTime }) =>
    type === data.type && name.includes(data.name ?? '') && isBetween(createTime, data.startDate, data.endDate)), data),
}

export const services: Service[] = [
  { group: 'invite', text: '邀请好友', icon: 'user-add-line', link: toPage('/pages/invite/index') },
  { group: 'invite', text: '推广中心', icon: 'horn-line', link: toPage('/pages/invite/newTeam') },
  { group: 'invite', text: '我的团队', icon: 'group-line', link: toPage('/pages/invite/team') },
  { group: 'invite', text: '团队订单', icon: 'bill-line', link: toPage('/pages/teamOrder/index') },
  { group: 'invite', text: '关联店铺', icon: 'store-line', link: toPage('/pages/store/associatedStores') },
  { group: 'business', text: '招商示例', icon: 'briefcase-line', link: toPage('/pages/attractInvest/index') },
]
