/*
 * Produces the figures of the chart pages: spending, the queue and the operations report.
 * Everything is derived from the daily rows of platformDays, cut to the period a page needs and
 * summed by totalsOf, with fixed parts and prices applied on top. Figures that appear on several
 * pages therefore share one source. The queue and operations reports are given out only for the
 * right read word.
 */
import type {
  getPayReportArea,
  getPayReportCount,
  getPayReportList,
  getPayReportProgress,
  OperationsReport,
  QueueStatistics,
} from '../../src/common/api/statistics'
import type { Service } from '../decoration/services'
import type { DataOf } from '../records'
import type { Handler, Routes } from '../routes'
import { toPage } from '../decoration/links'
import { Refusal } from '../routes'
import { platformDays, share, totalsOf } from '../statistics/days'

const readWord = '888888'

/** Each city's part of the turnover. */
const cities = { 常德市: 0.214, 长沙市: 0.172, 上海市: 0.131, 杭州市: 0.098, 武汉市: 0.083, 成都市: 0.067, 苏州市: 0.052, 岳阳市: 0.041, 南京市: 0.033, 重庆市: 0.026 }

/**
 * Turns a number of queue orders into money: 30 orders make 5970.
 */
const cardPrice = 199
/**
 * Values the token pools in money and is the newest point of the price list.
 */
const tokenPrice = 1.2

/**
 * Eight days, the last of them being the one the reports treat as today.
 */
const recentDays = () => platformDays().slice(-8)

/**
 * Wraps a report in the password check. The report comes as a function, so it is calculated after
 * the word matches and anew for each request.
 */
const behindReadWord = (figures: () => object): Handler => ({ data }) => {
  if (data.readWord !== readWord)
    throw new Refusal('密码错误')
  return { data: figures() }
}

function queueStatistics(): QueueStatistics {
  const days = platformDays().slice(-14)
  // A third of a day's orders, rounded down, counts as paid out: 10 orders give 3. The id field
  // holds this number, not an identifier.
  const paidOut = days.map(({ day, queueOrders }) => ({ day, id: Math.floor(queueOrders / 3) }))
  const { queueOrders } = totalsOf(days)
  // In the daily lists, id is again a count of orders. beerOrderListAll runs in the opposite order
  // to the other two; the reversal works on the new array from map, so days keeps its order.
  return {
    countAll: queueOrders,
    userNum: Math.round(queueOrders * 0.7),
    lineupMoney: queueOrders * cardPrice,
    lineupOutMoney: paidOut.reduce((sum, { id }) => sum + id, 0) * cardPrice,
    dayList: days.map(({ day, queueOrders }) => ({ payTime: `${day} 00:00:00`, id: Math.round(queueOrders * 0.85) })),
    beerOrderList: paidOut,
    beerOrderListAll: days.map(({ day, queueOrders }) => ({ day, id: queueOrders })).reverse(),
  }
}

function operationsReport(): OperationsReport {
  const days = platformDays()
  // The last row stands for today, and the totals of all rows give the fields that cover the whole
  // period.
  const [today, all] = [totalsOf(days.slice(-1)), totalsOf(days)]
  // These parts are multiples of the profit and may exceed it: users get five times the profit,
  // stores the profit itself and agents a quarter. The fields for points already sent are in turn
  // parts of these results.
  const [storePoints, userPoints, agentPoints] = [1, 5, 0.25].map(part => share(all.profit, part))
  const [tokens, frozenTokens] = [share(all.profit, 0.4), share(all.profit, 0.03)]
  // The price list covers seven days, newest first. Each day back takes off 0.0013, so it runs
  // from 1.2 down to 1.1922 six days earlier. toFixed(4) removes the floating-point remainder, and
  // Number turns the text back into a number.
  return {
    oneMoney: today.turnover,
    payMoneyAll: all.turnover,
    threeMoney: today.cash,
    threeMoneys: all.cash,
    fourMoney: today.vouchers,
    fourMoneys: all.vouchers,
    sixMoney: share(today.profit, 0.9),
    destroyXffMoney: share(all.profit, 0.9),
    sevenMoney: share(today.turnover - today.profit, 1),
    twoMoney: Math.round(today.payments * 0.78),
    fiveMoney: share(today.profit, 0.22),
    dayGiveTokenNum: share(today.profit, 0.4),
    xffMoneyAll: share(storePoints + userPoints + agentPoints, 1),
    storeXffMoneyAll: storePoints,
    storehadSendXffMoneyAll: share(storePoints, 0.16),
    userXffMoneyAll: userPoints,
    userhadSendXffMoneyAll: share(userPoints, 0.14),
    agentXffMoneyAll: agentPoints,
    agenthadSendXffMoneyAll: share(agentPoints, 0.16),
    eightMoney: share(all.vouchers, 0.19),
    nineMoney: tokens,
    poolMoney: share(tokens, tokenPrice),
    frozenTokenAll: frozenTokens,
    frozenPoolMoney: share(frozenTokens, tokenPrice),
    initialUnitPrice: 1,
    qyPrice: tokenPrice,
    currentPrice: tokenPrice,
    priceList: days.slice(-7).reverse().map(({ day }, daysAgo) => ({ createTime: `${day} 00:05:00`, tokenPrice: Number((tokenPrice - daysAgo * 0.0013).toFixed(4)) })),
  }
}

export const routes: Routes = {
  'GET order/pay/report/count': () => {
    const days = recentDays()
    const [all, today] = [totalsOf(days), totalsOf(days.slice(-1))]
    return { data: {
      sevenDayCount: all.payments,
      toDayCount: today.payments,
      sevenDaySum: all.turnover,
      storeProfitSum: all.profit,
      toDaySum: today.turnover,
    } satisfies DataOf<typeof getPayReportCount> }
  },
  'GET order/pay/report/list': () => {
    // Totalling one day at a time gives each row the same fields as the summary, so the points of
    // the chart add up from the same numbers.
    const days = recentDays().map(day => ({ dataTime: day.day, ...totalsOf([day]) }))
    const data: DataOf<typeof getPayReportList> = {
      countList: days.map(({ dataTime, payments }) => ({ dataTime, count: payments })),
      sumList: days.map(({ dataTime, turnover }) => ({ dataTime, sumMoney: turnover })),
    }
    return { data }
  },
  'GET order/pay/report/progress': () => ({ data: { profitRatio: 72.46 } satisfies DataOf<typeof getPayReportProgress> }),
  'GET order/pay/report/area': () => {
    // The parts of the cities add up to 0.917, so the amounts listed come to less than the whole
    // turnover.
    const { turnover } = totalsOf(recentDays())
    return { data: Object.entries(cities).map(([name, part]) => ({ name, money: share(turnover, part) })) satisfies DataOf<typeof getPayReportArea> }
  },
  'GET customer/system/agent/profit/data/report/progress': ({ data }) => {
    // The comparison is with a string, so a numeric 1530 would be refused too.
    if (data.agentId !== '1530')
      throw new Refusal('代理不存在')
    return { data: { profitRatio: 58.3 } }
  },
  'GET drink/api/line/up/statistics': behindReadWord(queueStatistics),
  'GET customer/api/token/statistics': behindReadWord(operationsReport),
}

export const services: Service[] = [
  { group: 'business', text: '消费一览', icon: 'chart-bar-line', link: toPage('/pages/charts/consume') },
  { group: 'business', text: '排队统计', icon: 'list-ordered-line', link: toPage('/pages/charts/queue') },
  { group: 'business', text: '运营报表', icon: 'table-2-line', link: toPage('/pages/charts/report') },
]
