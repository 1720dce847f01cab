/*
 * Answers requests about rights value, ZEB, flames and vouchers. Balances are read through
 * accountOf and changed through moveMoney, while lists such as settlements and transactions are
 * rebuilt from the account records on each request. Two routes share exchange to turn an account
 * into vouchers, and both check the payment password before calling it. ZEB takes a longer way:
 * extraction first empties it into tiquzhanghu, and a later conversion turns that into vouchers.
 * The extracted price feeds the preview, the trend and the conversion itself, so a change to it
 * shows in all three.
 */
import type {
  ChainContractInfo,
  FlameTask,
  getConvertTokenPrice,
  getConvertTrend,
  getTokenAccountInfo,
  getTokenIncrement,
  RightsRecord,
  TokenRecord,
} from '../../src/common/api/tokens'
import type { Plain } from '../../src/common/utils/code'
import type { Service } from '../decoration/services'
import type { DataOf } from '../records'
import type { Routes } from '../routes'
import type { World } from '../world'
import { createHash } from 'node:crypto'
import { recordsOf } from '../account/records'
import { checkPayPassword } from '../account/shopper'
import { accountOf, amountAsked, moveMoney } from '../account/wallet'
import { roundMoney } from '../catalogue/money'
import { products } from '../catalogue/products'
import { hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { ordersOf } from '../orders'
import { guest, paged, Refusal } from '../routes'

/** Vouchers for one unit of rights value and for one extracted point, and the price by which flames are charged. */
const prices = { rights: 1.2, extracted: 1.25, zeb: 0.8 }

/** Turns something of one account into vouchers. Gives their number. */
function exchange(world: World, strategy: string, asked: unknown, price: number) {
  // The amount is checked first, so a refused one stops here with no money moved. With 100 of
  // rights value at 1.2, 100 leaves the account and 120 vouchers arrive.
  const money = amountAsked(asked)
  const vouchers = roundMoney(money * price)
  // Both sides go into one call, so the debit and the credit stay together and carry the same
  // type.
  moveMoney(
    world,
    { strategy, amount: -money, type: 'conversion', remark: '兑换消费券', paycode: `EX${Date.now()}` },
    { strategy: 'xiaofeiquan', amount: vouchers, type: 'conversion', remark: `${accountOf(world, strategy).name}兑换` },
  )
  return vouchers
}

/** Shares of today's value, from the oldest point of a trend to the newest. */
const climb = [0.58, 0.62, 0.7, 0.66, 0.74, 0.83, 0.79, 0.88, 0.95, 1]

/**
 * Outgoing frozen records come first with status 0, then the outgoing released ones with status 1.
 * The index runs through the joined list, so each row shows the product at its own position.
 */
function settlements(world: World) {
  return [true, false].flatMap(frozen => recordsOf(world, 'quanyizhi', { frozen }).filter(({ isout }) => isout)).map(({ id, frozen, cost, createTime }, index) => ({
    id,
    paycode: `${createTime.replace(/\D/g, '')}${1000 + id}`,
    status: frozen ? 0 : 1,
    commodityurl: products[index].pictures[0],
    commodityname: products[index].name,
    cost,
    createTime,
  } satisfies Plain<RightsRecord>))
}

/**
 * The same seed gives the same digits, so addresses and hashes survive a restart. SHA-256 has 64
 * hex digits, which is the longest useful length.
 */
const hex = (seed: string, length: number) => `0x${createHash('sha256').update(seed).digest('hex').slice(0, length)}`
const contractAddress = hex('contract', 40)
const userAddress = hex('user', 40)

const contract = {
  userAddress,
  contractAddress,
  contractCreate: hex('creator', 40),
  contractName: 'LumoPoints',
  bizid: 'lumo-demo-01',
  contractType: '积分合约',
  contractCode: '<p>contract LumoPoints {</p><p>&nbsp;&nbsp;mapping(address => uint) balances;</p><p>&nbsp;&nbsp;event Transfer(address from, address to, uint amount);</p><p>}</p>',
  nodeInformation: JSON.stringify({ data: { items: [1, 2].map(item => ({ values: { ChainNodes: [1, 2, 3].map(node => ({ ip: `192.0.2.${item}${node}` })) } })) } }),
} satisfies ChainContractInfo

/** Each movement of ZEB is written to the chain, which takes half a minute. */
function transactions(world: World) {
  return recordsOf(world, 'zeb').map(({ cost, isout, createTime }, index, { length }) => {
    // Counting down gives the last record id 1, so a record added in front leaves the ids, and the
    // hashes made from them, unchanged.
    const id = length - index
    // This compares text, which works because the times start with the year and share one format.
    const isWritten = createTime < hoursFromNow(-30 / 3600)
    const [from, to] = isout ? [contractAddress, userAddress] : [userAddress, contractAddress]
    // The block number grows with the id: id 3 gives 8,204,000 + 4,113 = 8,208,113. Until the
    // transaction is written, the receipt is left out of the row.
    const receipt = { blockNumber: 8_204_000 + id * 1371, logs: [{ from: { value: from }, to: { value: to } }] }
    return {
      id,
      hash: hex(`transaction${id}`, 64),
      createTime,
      status: isWritten ? 1 : 0,
      transNumber: Math.abs(cost),
      transactionJson: isWritten ? JSON.stringify(receipt) : '',
    } satisfies Plain<TokenRecord>
  })
}

function tasks(world: World): Plain<FlameTask>[] {
  const today = hoursFromNow(0).slice(0, 10)
  // Defaults for each task. They are spread first, so a task can replace them, as the quiz does
  // with its status and the review task with its strategy.
  const task = { strategy: 'huomiao', status: 1 }
  return [
    { ...task, ruleName: '每日签到', times: -1, fixedValue: 5, btName: '去签到', url: '/pages/checkIn/index' },
    { ...task, ruleName: '下单购物', times: 3, completedCount: Math.min(3, ordersOf(world).filter(({ payTime }) => payTime?.startsWith(today)).length), fixedValue: 10, btName: '去逛逛', url: '/pages/tabbar/index' },
    { ...task, ruleName: '邀请好友注册', times: 5, fixedValue: 15, btName: '去邀请', url: '/pages/invite/index' },
    { ...task, ruleName: '周年庆答题', times: 1, fixedValue: 50, status: 0 },
    { ...task, ruleName: '评价已完成的订单', times: 2, fixedValue: 20, strategy: 'jifen', btName: '去评价', url: '/pages/order/index' },
  ]
}

/** Rights value, ZEB with its chain and its flames, and the vouchers that both become. */
export const routes: Routes = {
  'GET customer/api/token/rights/price': () => ({ data: prices.rights }),
  'GET customer/api/token/increment': ({ world }) => {
    const { money } = accountOf(world, 'quanyizhi')
    // Going back 18 hours gives yesterday until 18:00 and today from then on. The nine points run
    // from 10:00 to 18:00, so the chart shows a day whose last point has already passed, and that
    // point is the full balance.
    const day = hoursFromNow(-18).slice(0, 10)
    return { data: money
      ? climb.slice(1).map((share, index) => ({
          createTime: `${day} ${10 + index}:00:00`,
          moneyall: roundMoney(money * share),
        } satisfies DataOf<typeof getTokenIncrement>[number]))
      : [] }
  },
  'GET customer/api/token/rights/records': ({ world, data }) => ({ data: paged(settlements(world).filter(({ createTime }) => createTime.startsWith(data.time)), data) }),
  'POST customer/api/token/convert': ({ world, data }) => {
    checkPayPassword(world, data.payWord)
    return { data: exchange(world, 'quanyizhi', data.money, prices.rights) }
  },

  'GET customer/api/account/strategy': ({ data }) => ({ data: data.strategy === 'zeb' ? contract : null }),
  'GET customer/api/contract/transaction/list': ({ world, data }) => ({ data: paged(transactions(world), data) }),
  'GET customer/api/contract/transaction/get': ({ world, data }) => {
    // Ids exist only in the rebuilt list, so the lookup builds it again. The id is turned into a
    // number because the comparison is strict.
    const transaction = transactions(world).find(({ id }) => id === Number(data.id))
    if (!transaction)
      throw new Refusal('交易不存在')
    return { data: transaction }
  },

  'GET customer/api/flame/tasks': ({ world, data }) => paged(tasks(world), data),
  'GET customer/api/flame/price': () => ({ data: { currentPrice: prices.zeb, increaseRatio: 0.02 } }),
  'POST customer/api/flame/extract': ({ world }) => {
    const { money } = accountOf(world, 'zeb')
    if (!money)
      throw new Refusal('余额不足')
    // The whole ZEB balance is extracted at once. For 100 ZEB the charge is 100 × 0.8 × 0.25 = 20
    // flames.
    const cost = roundMoney(money * prices.zeb * 0.25)
    // Read before the money moves. With enough flames, 20 are taken and 75 of the 100 arrive; with
    // fewer, no flames are taken and only 65 arrive.
    const hasFlames = accountOf(world, 'huomiao').money >= cost
    moveMoney(
      world,
      { strategy: 'zeb', amount: -money, type: 'conversion', remark: '提取至可用' },
      { strategy: 'huomiao', amount: hasFlames ? -cost : 0, type: 'fee', remark: '提取ZEB' },
      { strategy: 'tiquzhanghu', amount: money * (hasFlames ? 0.75 : 0.65), type: 'conversion', remark: 'ZEB提取到账' },
    )
    return {}
  },

  'GET customer/api/account/convert/token/info': ({ world }) => {
    const { money } = accountOf(world, 'tiquzhanghu')
    // Uses the same price and rounding as exchange, so the preview agrees with converting the
    // whole balance: 100 gives 125.
    return { data: { currentMoney: money, convertMoney: roundMoney(money * prices.extracted) } satisfies DataOf<typeof getTokenAccountInfo> }
  },
  'GET customer/api/account/convert/token/price': guest(() => ({ data: { price: prices.extracted } satisfies DataOf<typeof getConvertTokenPrice> })),
  'GET customer/api/account/convert/trend/data': guest(() => ({
    data: climb.map((share, index) => ({
      date: hoursFromNow((index + 1 - climb.length) * 24).slice(5, 10),
      value: roundMoney(prices.extracted * share),
    } satisfies DataOf<typeof getConvertTrend>[number])),
  })),
  'POST customer/api/account/convert/do/convert': ({ world, data }) => {
    // A wrong password has to stop the request before exchange, which moves the money at once.
    checkPayPassword(world, data.payword)
    exchange(world, 'tiquzhanghu', data.money, prices.extracted)
    return {}
  },
}

export const services: Service[] = [
  { group: 'wallet', text: '我的权益', icon: 'chart-line-line', link: toPage('/pages/charts/rights') },
  { group: 'wallet', text: '链上积分', icon: 'cube-3d-line', link: toPage('/pages/digitIntegral/index?id=zeb') },
  { group: 'wallet', text: '任务中心', icon: 'fire-line', link: toPage('/pages/fire/index?strategy=huomiao') },
  { group: 'wallet', text: 'Lumo券', icon: 'coupon-line', link: toPage('/pages/fire/yi') },
]
