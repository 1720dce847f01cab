/*
 * Handles paying at a store's counter, from the estimate to the list of past bills and their
 * review. A payment becomes a bill when it is settled: onPaid then puts it at the front of the
 * shopper's bills and credits the reward. The result, review and list routes all read those bills.
 * The paycode serves as the bill's id, which ties a payment to its result and its review.
 */
import type { Store } from '../catalogue/stores'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { shopperOf } from '../account/shopper'
import { amountAsked, moveMoney } from '../account/wallet'
import { roundMoney } from '../catalogue/money'
import { dateTime, hourMs } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { addStoreReview } from '../nearby/reviews'
import { acceptedAccounts, nearbyStoreAsked } from '../nearby/stores'
import { paymentByCode, payResult, settle } from '../payments'
import { modeAsked, startPayment } from '../payments/pay'
import { guest, paged, Refusal } from '../routes'
import { defineState, isNewcomer, worldById } from '../world'

/**
 * isReviewed is missing until the bill has been reviewed, and the list leaves it out of its rows.
 */
interface Bill { id: string, store: Store, moneyPay: number, payTime: string, payName: string, isReviewed?: boolean }

/** What the shopper has paid at counters, the newest first. */
const billsOf = defineState((world): Bill[] => {
  const past = [['35', 60], ['31', 15], ['21', 38.8], ['39', 23.4], ['32', 167], ['42', 59], ['22', 216]] as const
  // Midnight on the first of the current month. At one o'clock on that day, three hours ago would
  // be last month, so the newest bill is then dated to this midnight.
  const monthBegan = new Date(new Date().setDate(1)).setHours(0, 0, 0, 0)
  // This month always has one
  const latest = Math.max(monthBegan, Date.now() - 3 * hourMs)
  // A newcomer starts without bills. Others get 21, the seven pairs above three times over, each
  // 71.7 hours older than the one before. They reach back about 60 days, which gives earlier
  // months something to show.
  return Array.from({ length: isNewcomer(world) ? 0 : 21 }, (_, i) => ({
    id: `BILL${i + 1}`,
    store: nearbyStoreAsked(past[i % past.length][0]),
    moneyPay: past[i % past.length][1],
    payTime: dateTime(latest - i * 71.7 * hourMs),
    payName: i % 3 ? '微信支付' : '支付宝',
  }))
})

/**
 * Five percent of the amount, so 38.8 earns 1.94. The estimate and the actual reward share this
 * function and cannot drift apart.
 */
const rightsFor = (money: number) => roundMoney(money * 0.05)

/** Paying at a store's counter. */
export const routes: Routes = {
  'GET merchant/customer/store/storeOwner': guest(({ data }) => {
    // Each store has an owner with a world of their own, found by the store's id, and the salt is
    // that owner's.
    const owner = worldById(`owner${nearbyStoreAsked(data.storeId).id}`)
    return { data: { storeSalt: shopperOf(owner).salt } }
  }),
  'GET customer/api/store/pay/paymentPre': ({ data }) => {
    nearbyStoreAsked(data.storeId)
    return { data: { paymentDis: 0, deductionMode: 'N', deductionType: 'N', deductions: [], payMoney: Number(data.money ?? 0), payDeductMoney: 0, paymentDisMoney: 0 } }
  },
  'GET customer/api/rights/estimate': guest(({ data }) => ({ data: rightsFor(amountAsked(data.money)) })),

  'POST customer/api/store/pay/money/:storeId': (request) => {
    const { world, data, params } = request
    const store = nearbyStoreAsked(params.storeId)
    const money = amountAsked(data.money)
    const mode = modeAsked(data)
    if (money > 50_000)
      throw new Refusal('单笔消费金额不得超过5万')
    // Only modes of type SYS depend on the store. Splitting the list compares whole ids, so 1 does
    // not pass because 12 is accepted.
    if (mode?.type === 'SYS' && !acceptedAccounts(store).split(',').includes(String(mode.id)))
      throw new Refusal('该门店不支持此支付方式')
    const answer = startPayment(request, {
      money,
      title: `到店买单：${store.name}`,
      kind: 'store',
      onPaid({ paycode }) {
        // Added at the front to keep the newest first.
        billsOf(world).unshift({ id: paycode, store, moneyPay: money, payTime: dateTime(Date.now()), payName: mode!.name })
        moveMoney(world, { strategy: 'quanyizhi', amount: rightsFor(money), type: 'reward', remark: `买单赠送：${store.name}`, paycode })
      },
    })
    // No outside payment will report back for cash, so it is settled here, which lets onPaid
    // record the bill.
    if (mode!.type === 'CASH') // handed over the counter
      settle(paymentByCode(world, answer.paycode))
    return answer
  },
  'GET order/api/store/pay/result/:paycode': (request) => {
    // A bill exists only for money already paid, so finding one answers the question. Otherwise
    // the general payment result is asked.
    const bill = billsOf(request.world).find(({ id }) => id === request.params.paycode)
    return bill ? { paycode: bill.id, data: { payMoney: bill.moneyPay } } : payResult('store')(request)
  },

  'POST product/customer/nearby/evaluate/add': ({ world, data: { orderId, score, content, photos } }) => {
    const bill = billsOf(world).find(({ id }) => id === orderId)
    if (!bill)
      throw new Refusal('订单不存在')
    if (bill.isReviewed)
      throw new Refusal('该订单已评价')
    if (!/^[1-5]$/.test(score))
      throw new Refusal('请选择评分')
    // Set after the score has passed, so a refused score does not use up the one review a bill
    // allows.
    bill.isReviewed = true
    addStoreReview(world, bill.store.id, { averageScore: Number(score), content: content ?? '该用户没有填写评价。', photos: photos?.split(','), skuSpec: '到店买单' })
    return {}
  },
  'GET customer/api/store/pay/list': ({ world, data }) => {
    // startTime is compared with the full time, endTime with the day alone. A bill paid at 18:00
    // on the last day would sort after the bare day and be lost without the slice.
    const bills = billsOf(world).filter(({ payTime }) => payTime >= data.startTime && payTime.slice(0, 10) <= data.endTime)
    // count and moneyPay cover all bills of the period, while data holds just the page asked for.
    return {
      data: paged(bills.map(({ store, isReviewed: _, ...bill }) => ({ ...bill, title: store.name, storeLogo: store.logo })), data),
      count: bills.length,
      moneyPay: roundMoney(bills.reduce((sum, { moneyPay }) => sum + moneyPay, 0)),
    }
  },
}

export const services: Service[] = [
  { group: 'local', text: '到店买单', icon: 'qrcode-2-line', link: toPage('/pages/nearby/pay?id=21') },
  { group: 'local', text: '消费明细', icon: 'bill-line', link: toPage('/pages/nearby/payDetail') },
]
