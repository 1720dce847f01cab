/*
 * Covers what a customer does at and around the beer machines: pay for a draw, give beer away,
 * deposit liquor cards, wait in the queue for a free order and see whom they brought in. Draws,
 * gifts and cards live in the machine modules; the routes here mostly turn them into the lists and
 * totals that the client expects. Card and queue entries are derived afresh on each request, so a
 * deposit or a change of the freed amount shows at once. Lists are filtered before they are paged,
 * so page counts fit the filter.
 */
import type {
  FreeOrderQueueEntry,
  getBeerGiveStatistics,
  getBeerQueueLog,
  getLiquorCardStatistics,
  getPromotionStatistics,
  getWineCellarStatistics,
  LiquorCard,
  PromotedMember,
} from '../../src/common/api/beer'
import type { Plain } from '../../src/common/utils/code'
import type { Service } from '../decoration/services'
import type { DataOf } from '../records'
import type { Routes } from '../routes'
import type { World } from '../world'
import { recordsOf } from '../account/records'
import { sumOf } from '../catalogue/money'
import { shopper } from '../catalogue/people'
import { toPage } from '../decoration/links'
import { cardsOf, depositCard, queueOf } from '../machines/cards'
import { beerOrderAsked, beerOrdersOf, payDraw, priceDraw } from '../machines/draws'
import { giftAsked, giftsOf, giftStates } from '../machines/gifts'
import { daysAgo, modeList } from '../machines/ground'
import { paged } from '../routes'
import { isNewcomer } from '../world'

/**
 * A status that is not sent matches everything. Query values are text, so "1" is compared as 1,
 * and an empty string becomes 0 and selects status 0.
 */
const matches = (asked: unknown, value: number) => asked === undefined || Number(asked) === value

function cardRecords(world: World) {
  // The two freed fields are left out here, as only the queue shows them. A card counts as status
  // 1 once it has an updateTime.
  return cardsOf(world).map(({ freed: _, freedTime: __, ...card }) => ({ ...card, liquorCardStatus: card.updateTime ? 1 : 0 } satisfies Plain<LiquorCard>))
}

function queueRecords(world: World) {
  return queueOf(world).map(({ orderId, commodityName, deputyMoneyPay, freed, freedTime, updateTime }) => {
    // toFixed returns text, hence the Number around it. A card that cost nothing counts as fully
    // freed, which also avoids dividing by zero.
    const progress = deputyMoneyPay ? Number((freed / deputyMoneyPay).toFixed(3)) : 1
    // The rank falls as the progress grows: 40 freed of 200 is 0.2, so 1 + 50 × 0.8 gives rank 41.
    // Nothing freed is rank 51 and all of it rank 1.
    const ranking = 1 + Math.round(50 * (1 - progress))
    // The times move up one step: the card's updateTime becomes the entry's createTime, and
    // freedTime becomes its updateTime. A freedTime is also what sets lineUpStatus to 1.
    return {
      orderId,
      lineUpStatus: freedTime ? 1 : 0,
      payMoney: deputyMoneyPay,
      progress,
      ranking,
      skuName: commodityName,
      lineUpMoney: freed,
      createTime: updateTime,
      updateTime: freedTime,
    } satisfies Plain<FreeOrderQueueEntry>
  })
}

/** Whom the shopper brought in: of level 5 machine owners, of level 4 service stations. */
function teamOf(world: World, level: number) {
  // Any level but 4 and 5 has nobody, and so has a newcomer; a missing userLevel arrives as NaN
  // and gives an empty list too.
  const length = isNewcomer(world) ? 0 : { 5: 23, 4: 4 }[level] ?? 0
  return Array.from({ length }, (_, index) => {
    // The level shifts the choice so that the two teams show different people: level 4 takes 28 to
    // 31, level 5 takes 35 to 57.
    const { name, photo } = shopper(index + level * 7)
    // The ids do not meet either, 400 to 403 and 500 to 522. The number's tail stays at four
    // digits up to the last of 23, where 1024 + 22 × 317 is 7998.
    return { id: level * 100 + index, userPhoto: photo, userNickname: name, userName: `13${level}0000${1024 + index * 317}` } satisfies PromotedMember
  })
}

/** The customer's side of the beer machines. */
export const routes: Routes = {
  'GET customer/api/account/statisticsJiujiao': ({ world }) => {
    // One signed cost serves both totals: records of 50 and -20 give 50 added and 20 taken out, as
    // Math.max turns the other sign into 0.
    const records = recordsOf(world, 'jiujiao')
    return { data: {
      addMoney: sumOf(records, ({ cost }) => Math.max(cost, 0)),
      outMoney: sumOf(records, ({ cost }) => Math.max(-cost, 0)),
    } satisfies DataOf<typeof getWineCellarStatistics> }
  },

  'GET system/api/paymode/beer/payList': modeList(),
  'POST drink/beerOrder/payInfo': request => ({ data: priceDraw(request) }),
  'POST drink/beerOrder/pay': payDraw,
  'GET drink/beerOrder/list': ({ world, data }) => paged(beerOrdersOf(world).filter(({ orderStatus }) => matches(data.orderStatus, orderStatus)), data),
  'GET drink/beerOrder/detail': ({ world, data }) => ({ data: beerOrderAsked(world, data.id) }),

  'GET drink/api/beer/give/statistics': ({ world }) => {
    // The order of the two states must match the names on the left.
    const [waiting, claimed] = [giftStates.waiting, giftStates.claimed].map(state => giftsOf(world).filter(({ status }) => status === state))
    return { data: {
      waitMoney: sumOf(waiting, ({ cost }) => cost),
      alreadyMoney: sumOf(claimed, ({ cost }) => cost),
      waitNumber: waiting.length,
    } satisfies DataOf<typeof getBeerGiveStatistics> }
  },
  'GET drink/api/beer/give/list': ({ world, data }) => ({ data: paged(giftsOf(world), data) }),
  'POST drink/api/beer/give/share': ({ world, data }) => {
    const gift = giftAsked(world, data.paycode)
    // Changes the stored gift; without a new address in the request the earlier one stays.
    gift.shareUrl = data.shareUrl ?? gift.shareUrl
    return { data: gift }
  },

  'GET order/api/liquor/card/list': ({ world, data }) => ({ data: paged(cardRecords(world).filter(card => matches(data.status, card.liquorCardStatus)), data) }),
  'GET order/api/liquor/card/statistics': ({ world }) => {
    // The position in [0, 1] is the status, so the first sum is for cards still waiting and the
    // second for deposited ones.
    const [waitMoney, alreadyMoney] = [0, 1].map(status => sumOf(cardRecords(world), card => card.liquorCardStatus === status ? card.deputyMoneyPay : 0))
    return { data: { waitMoney, alreadyMoney } satisfies DataOf<typeof getLiquorCardStatistics> }
  },
  'GET order/api/liquor/card/deposit': ({ world, data }) => {
    // This GET changes state: it deposits the card and answers with an empty body, so the client
    // has to load the list again to see the result.
    depositCard(world, data.id)
    return {}
  },

  'GET drink/api/line/up/list': ({ world, data }) => ({ data: paged(queueRecords(world).filter(entry => matches(data.status, entry.lineUpStatus)), data) }),
  'GET drink/api/line/up/log': () => ({
    data: [158, 300, 200, 89.9, 158].map((lineupOutMoney, index) => (
      {
        id: index + 1,
        userName: `13${5 + index}****${2046 + index * 1371}`,
        updateTime: daysAgo(index),
        lineupOutMoney,
      } satisfies DataOf<typeof getBeerQueueLog>[number]
    )),
  }),

  'GET customer/api/device/promotion/subscriber/list': ({ world, data }) => ({ data: paged(teamOf(world, Number(data.userLevel)), data) }),
  'GET customer/api/device/promotion/subscriber/statistics': ({ world }) => ({ data: {
    servicebeerNum: teamOf(world, 5).length,
    subscribeerNum: teamOf(world, 4).length,
  } satisfies DataOf<typeof getPromotionStatistics> }),
}

export const services: Service[] = [
  { group: 'beer', text: '我的酒窖', icon: 'wine-line', link: toPage('/pages/tools/beerDevice/index') },
  { group: 'beer', text: '喝酒免单', icon: 'celebrate-line', link: toPage('/pages/tools/beerDevice/queue') },
  // What the codes on the machines lead to, for a browser that cannot scan
  { group: 'beer', text: '打一杯', icon: 'glass-cup-line', link: toPage('/pages/systemPay/beerDevice/orderPay?id=7001') },
  { group: 'beer', text: '打一桶', icon: 'bottle-glass-line', link: toPage('/pages/systemPay/beerDevice/orderPay?id=7002') },
]
