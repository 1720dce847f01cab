/*
 * Serves platform figures over a range of days to a browser that has signed in with the panel's
 * own account. The login route stores a random session id with its end time in the world's state
 * and sends the id back as a cookie. The figure routes are built by `statistic`, which checks that
 * cookie, totals the chosen days and passes the totals to a small function that picks and renames
 * what the route answers.
 */
import type { AccountTurnover, PlatformNewCount, PlatformProfit, PlatformTurnover } from '../../src/common/api/data-panel'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { randomUUID } from 'node:crypto'
import { typeIdOf } from '../account/kinds'
import { toPage } from '../decoration/links'
import { guest, Refusal } from '../routes'
import { platformDays, share, totalsOf } from '../statistics/days'
import { defineState } from '../world'

const account = { username: 'admin', password: 'panel123' }
const cookieName = 'panel-session'
const sessionMs = 30 * 60_000

/** When each session ends. */
const sessionsOf = defineState(() => new Map<string, number>())

/** Figures of the days that are asked for, for whoever has the cookie of a running session. */
function statistic(figuresOf: (totals: ReturnType<typeof totalsOf>) => object) {
  // Days are compared as text. An absent start becomes '', which sorts before every other string,
  // and an absent end becomes '9999', so a request without either bound is not narrowed. Both
  // bounds are inclusive.
  return guest(({ world, headers, data: { startTime = '', endTime = '9999' } }) => {
    // A request without the cookie gives ''. Only random ids are put in the map, so '' finds no
    // end time, counts as 0 and is refused like an expired session.
    const session = new RegExp(`${cookieName}=([\\w-]+)`).exec(headers.cookie ?? '')?.[1] ?? ''
    if ((sessionsOf(world).get(session) ?? 0) < Date.now())
      throw new Refusal('请先登录数据看板')
    return { data: figuresOf(totalsOf(platformDays().filter(({ day }) => day >= startTime && day <= endTime))) }
  })
}

export const routes: Routes = {
  'GET system/basic/statistic/login': guest(({ world, data, setCookie }) => {
    if (data.username !== account.username || data.password !== account.password)
      throw new Refusal('账号或密码错误')
    const session = randomUUID()
    // The end is fixed here, 30 * 60,000 ms or half an hour after login. Later requests read it
    // without moving it.
    sessionsOf(world).set(session, Date.now() + sessionMs)
    setCookie?.(cookieName, session)
    return {}
  }),
  'GET customer/statistic/platform/new/count': statistic(({ newStores, newMembers }) => ({
    newStoreNum: newStores,
    newCustomerNum: newMembers,
  } satisfies PlatformNewCount)),
  'GET customer/statistic/platform/profit/data': statistic(({ profit, cashProfit, voucherProfit, cash }) =>
    ({
      allProfit: profit,
      moneyProfit: cashProfit,
      sysProfit: voucherProfit,
      sendMoney: share(cash, 0.064),
      agentSendMoney: share(cash, 0.027),
    } satisfies PlatformProfit)),
  'GET customer/statistic/platform/account/detail': statistic(({ turnover }) =>
    ([['topUp', 0.21], ['purchase', 0.34], ['refund', 0.018], ['withdrawal', 0.092], ['reward', 0.031], ['commission', 0.024]] as const)
      .map(([type, part]) => ({ typeid: typeIdOf(type), cost: share(turnover, part) } satisfies AccountTurnover))
      .filter(({ cost }) => cost)),
  'GET order/pay/detail/statistic/platform/data': statistic(({ turnover, cash, vouchers }) => ({
    allMoney: turnover,
    cashMoney: cash,
    sysMoney: vouchers,
  } satisfies PlatformTurnover)),
}

export const services: Service[] = [{ group: 'business', text: '数据看板', icon: 'dashboard-2-line', link: toPage('/pages/dataPanel/index') }]
