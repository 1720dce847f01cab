/*
 * Keeps the points that orders have earned and lets the shopper pass them on to a member or
 * convert them into vouchers. What is left of a gift is always derived: all its points, less those
 * paid back weekly, less those already parted with. `takePoints` is the one function that spends
 * them; it raises `turnMoney` and writes the log. Both transfer routes reach it through `giving`,
 * while conversion calls it directly and then credits the account.
 */
import type { PointsGivePeriod, PointsGiveRecord, PointsGiveSummary, PointsTransferLogEntry } from '../../src/common/api/points-gifts'
import type { ProfitStatistic } from '../../src/common/api/wallet'
import type { Service } from '../decoration/services'
import type { Known } from '../records'
import type { DemoRequest, Handler, Routes } from '../routes'
import type { World } from '../world'
import { recipientAsked } from '../account/members'
import { checkPayPassword } from '../account/shopper'
import { amountAsked, moveMoney } from '../account/wallet'
import { roundMoney, sumOf } from '../catalogue/money'
import { hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { paged, Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { checkCode } from './auth'

const fees = { convertFee: 5, turnFee: 2 } satisfies PointsGiveSummary
const periodHours = 7 * 24

/** The points of orders, the oldest first: each is paid back week by week. */
const giftsOf = defineState(world => (isNewcomer(world)
  ? []
  : [
      { modelType: 1, allJifen: 1880, perPeriod: 46, hadSendPeriod: 21, turnMoney: 190 },
      { modelType: 1, allJifen: 1140, perPeriod: 26, hadSendPeriod: 7, turnMoney: 0 },
      { modelType: 1, allJifen: 600, perPeriod: 14, hadSendPeriod: 4, turnMoney: 0 },
      { modelType: 2, allJifen: 18450, perPeriod: 900, hadSendPeriod: 17, turnMoney: 0 },
    ]).map((gift, index) => {
  // Places the order one week before its first payment: 21 weeks paid put it 22 weeks back. The
  // index shifts each order by an hour. Within a `modelType` the entries above have to stay in
  // order of age, since `takePoints` spends them in list order.
  const createTime = hoursFromNow(-(gift.hadSendPeriod + 1) * periodHours + index)
  const orderId = `${createTime.replace(/\D/g, '')}${index + 1}`
  return {
    ...gift,
    id: index + 1,
    orderId,
    orderMoney: gift.allJifen,
    hadSendDeduction: gift.perPeriod * gift.hadSendPeriod,
    sendTypeName: '消费赠送',
    createTime,
  } satisfies PointsGiveRecord
}))

type Gift = ReturnType<typeof giftsOf>[number]
/**
 * An entry is stored without `serialNo`. The log route derives it from the time and the position
 * counted from the oldest, so an entry keeps its number when newer ones are put in front.
 */
type LogEntry = Known<Omit<PointsTransferLogEntry, 'serialNo'>, { sendMoney: number, createTime: string }>

/**
 * The two amounts add up to 190, the `turnMoney` of the first gift above. Change them together, or
 * the log no longer accounts for the points that are gone.
 */
const logOf = defineState((world): LogEntry[] => isNewcomer(world)
  ? []
  : [
      { type: 1, convertStrategyName: '赠送抵用券', sendMoney: 94.74, createTime: hoursFromNow(-10 * 24 - 2) },
      { type: 0, targetPhone: '13900002210', sendMoney: 95.26, createTime: hoursFromNow(-22 * 24) },
    ])

/**
 * The filter makes a new array, so the list route may reverse it without disturbing the stored
 * order. The gifts in it are the stored objects themselves, which is how `takePoints` can change
 * them. The type may arrive as text and counts as 1 when absent.
 */
const ofModel = (world: World, modelType = 1) => giftsOf(world).filter(gift => gift.modelType === Number(modelType))
/**
 * For the first gift: 1880 - 46 × 21 - 190 = 724.
 */
const restOf = (gift: Gift) => roundMoney(gift.allJifen - gift.hadSendDeduction - gift.turnMoney)
const totals = (gifts: Gift[]) => ({
  jifenAll: sumOf(gifts, gift => gift.allJifen),
  hadSendAll: sumOf(gifts, gift => gift.hadSendDeduction),
} satisfies PointsGiveSummary)

function giftAsked(world: World, id: unknown) {
  const gift = giftsOf(world).find(gift => gift.id === Number(id))
  if (!gift)
    throw new Refusal('赠送记录不存在')
  return gift
}

/** Takes points from the earliest orders first, and logs it. Gives the amount. */
function takePoints({ world, data }: DemoRequest, gifts: Gift[], entry: Omit<LogEntry, 'sendMoney' | 'createTime'>) {
  // The password, the amount and the available sum are all checked before the first gift is
  // touched, so a refusal leaves gifts and log unchanged.
  checkPayPassword(world, data.payword)
  const sendMoney = amountAsked(data.sendMoney)
  if (sendMoney > sumOf(gifts, restOf))
    throw new Refusal('可用积分不足')
  let open = sendMoney
  for (const gift of gifts) {
    // Takes what the gift can give or what is still open, whichever is less. From the untouched
    // gifts of type 1, 800 points take 724 from the first, 76 from the second and 0 from the
    // third. The check above guarantees that the gifts suffice.
    const part = Math.min(open, restOf(gift))
    gift.turnMoney = roundMoney(gift.turnMoney + part)
    // Rounded at each step so that fractions such as 0.1 + 0.2 do not leave a tiny remainder for
    // the next gift.
    open = roundMoney(open - part)
  }
  logOf(world).unshift({ ...entry, sendMoney, createTime: hoursFromNow(0) })
  return sendMoney
}

/**
 * Makes a transfer route; `giftsFor` decides whether it may draw on all gifts of a type or on a
 * single one. The recipient is looked up while the arguments are evaluated, before `takePoints`
 * starts, so a failed lookup costs no points.
 */
function giving(giftsFor: (request: DemoRequest) => Gift[]): Handler {
  return (request) => {
    checkCode(request.data.validatorCode)
    takePoints(request, giftsFor(request), { type: 0, targetPhone: recipientAsked(request.world, request.data.sendTarget).phone })
    return {}
  }
}

/**
 * These routes answer with the rows as `list` inside `data`, unlike those that return the result
 * of `paged` as it is.
 */
function asList<Row>(all: Row[], query: DemoRequest['data']) {
  const { rows, total } = paged(all, query)
  return { data: { list: rows, total } }
}

/** Points that orders have earned, and the two ways to part with them. */
export const routes: Routes = {
  'GET customer/api/profit/statistic': ({ world, data }) => {
    const gifts = ofModel(world, data.modelType)
    // Without gifts the answer is null, not a row of zeros. `lastReward` adds up one weekly
    // payment of each gift: 46 + 26 + 14 = 86 for type 1.
    return { data: gifts.length ? { ...totals(gifts), lastReward: sumOf(gifts, gift => gift.perPeriod) } satisfies ProfitStatistic : null }
  },
  'GET customer/profit/config': ({ world, data }) => {
    const gifts = ofModel(world, data.modelType)
    return { data: { ...totals(gifts), canUse: sumOf(gifts, restOf), ...fees } satisfies PointsGiveSummary }
  },
  'GET customer/profit/list': ({ world, data }) => asList(ofModel(world, data.modelType).reverse(), data),
  'GET customer/profit/periods': ({ world, data }) => {
    const { hadSendPeriod, perPeriod } = giftAsked(world, data.id)
    // The periods are not stored but worked out from their number. Of 21 periods the first lies 21
    // weeks back and the last one week. The day is kept and the hour fixed at 10:00.
    const periods = Array.from({ length: hadSendPeriod }, (_, index) =>
      ({
        period: index + 1,
        money: perPeriod,
        updateTime: `${hoursFromNow((index - hadSendPeriod) * periodHours).slice(0, 10)} 10:00:00`,
      } satisfies PointsGivePeriod))
    return asList(periods, data)
  },
  'GET customer/profit/log': ({ world, data }) => ({
    data: paged(logOf(world).map((entry, index, { length }) => ({ ...entry, serialNo: `ZZ${entry.createTime.replace(/\D/g, '')}${length - index}` })), data),
  }),
  'POST customer/profit/turn': giving(({ world, data }) => ofModel(world, data.modelType)),
  'POST customer/profit/single/turn': giving(({ world, data }) => [giftAsked(world, data.id)]),
  'POST customer/profit/do/convert': (request) => {
    const { world, data } = request
    if (data.covertStrategy !== 'diyongquan2')
      throw new Refusal('不支持转换到该账户')
    // The points have to go first: if `takePoints` refuses, nothing is credited. It returns the
    // full amount, which is also what the log shows.
    const points = takePoints(request, ofModel(world, data.modelType), { type: 1, convertStrategyName: '赠送抵用券' })
    // The fee is a percentage taken from what arrives: 100 points credit 95.
    moveMoney(world, { strategy: 'diyongquan2', amount: points * (1 - fees.convertFee / 100), type: 'conversion', remark: '赠送积分转入' })
    return {}
  },
}

export const services: Service[] = [
  { group: 'wallet', text: '赠送活动', icon: 'gift-line', link: toPage('/pages/myGive/index?type=1') },
  { group: 'wallet', text: '转赠积分', icon: 'send-plane-line', link: toPage('/pages/myGive/transfer?type=1') },
  { group: 'wallet', text: '转换积分', icon: 'transfer-3-line', link: toPage('/pages/myGive/transform?type=1') },
  { group: 'wallet', text: '转赠明细', icon: 'bill-line', link: toPage('/pages/myGive/toLog') },
]
