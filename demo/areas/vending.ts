/*
 * Serves orders from a vending machine, the owner's share of its sales, and monthly earnings of
 * other device types. Orders are kept as state for each world and change when a payment completes,
 * while settlements are computed anew on each request from the fixed monthly sums in deviceTypes.
 * Lists are cut into pages last, so the totals beside them cover all matching rows and not just
 * the page.
 */
import type { DeviceEarning, DeviceGoods, DeviceOrder, DeviceSettlement } from '../../src/common/api/machines'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import type { World } from '../world'
import { roundMoney, sumOf } from '../catalogue/money'
import { dateTime, hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { daysAgo, modeList } from '../machines/ground'
import { filterSales, vendingMachineAsked, vendingMachinesOf, vendingSalesOf } from '../machines/revenue'
import { modeAsked, startPayment } from '../payments/pay'
import { picture } from '../pictures'
import { paged, Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

type Paid = Pick<DeviceOrder, 'payTime' | 'payName' | 'payMoney'>

/**
 * Line prices are in cents and the totals in whole units. Three juices at 1000 cents make an
 * amount of 3000, a total of 30 and a cost of 22.5. The goods are stored as JSON text, and the
 * payment fields stay absent until the order is paid.
 */
function order(id: string, lines: [name: string, count: number, cents: number][], paid: Paid = {}) {
  const goods = lines.map(([name, goodsNumber, cents], index) => ({
    goodsId: index + 1,
    name,
    goodsNumber,
    amount: goodsNumber * cents,
  } satisfies DeviceGoods))
  const orderTotalMoney = sumOf(goods, ({ amount }) => amount / 100)
  return { id, orderId: `VD2026${id}`, goods: JSON.stringify(goods), orderTotalMoney, orderCost: roundMoney(orderTotalMoney * 0.75), ...paid }
}

/** Whoever scans the code of an unpaid order may pay it; a paid one is its payer's. */
const ordersIn = defineState(world => [
  order('9001', [['山泉水 550ml', 2, 200], ['海盐苏打饼干 120g', 1, 650], ['冷萃乌龙茶 500ml', 1, 525]]),
  ...isNewcomer(world) ? [] : [order('9000', [['鲜榨橙汁 300ml', 3, 1000]], { payTime: daysAgo(5), payName: '消费券', payMoney: 30 })],
])

/**
 * Ids are compared strictly, as text. The pay route writes into the object returned here, so it
 * must be the stored order and not a copy.
 */
function orderAsked(world: World, id: unknown) {
  const found = ordersIn(world).find(order => order.id === id)
  if (!found)
    throw new Refusal('订单不存在')
  return found
}

const revenueOf = (world: World, filter = {}) => sumOf(filterSales(vendingSalesOf(world), filter), sale => sale.dividendMoney)

/**
 * The monthly sum is the base for the computed earnings. The list route strips it off before
 * answering.
 */
const deviceTypes = [
  { deviceName: '共享充电宝柜', icon: picture('battery', 'mint', 200, 200), deviceNum: 6, monthly: 186.4 },
  { deviceName: '社区净水站', icon: picture('droplet', 'sky', 200, 200), deviceNum: 2, monthly: 92.5 },
] satisfies (DeviceEarning & { monthly: number })[]

/** One for each type and each of the last twelve months, the newest first. */
function settlementsOf(world: World) {
  const now = new Date()
  // Month numbers below zero roll into the year before, so in March the third row is settled on 1
  // January and names month 12. Each settlement is dated the first of a month and covers the month
  // before it. The money follows a fixed pattern between 77.5% and 100% of the monthly sum: four
  // months back, 28 % 10 = 8 takes off 8/40, so 92.5 becomes 74.
  return Array.from({ length: isNewcomer(world) ? 0 : 12 }, (_, back) => deviceTypes.map(({ deviceName, monthly }) => ({
    deviceName,
    remark: `${deviceName} ${new Date(now.getFullYear(), now.getMonth() - back - 1).getMonth() + 1}月收益结算`,
    settleDate: dateTime(new Date(now.getFullYear(), now.getMonth() - back)),
    money: roundMoney(monthly * (1 - back * 7 % 10 / 40)),
  } satisfies DeviceSettlement & Pick<DeviceEarning, 'deviceName'>))).flat()
}

/** Vending machines: their customer, their owner, and what other devices earn. */
export const routes: Routes = {
  'GET system/api/paymode/payList': modeList('vending'),
  'GET customer/api/thirdOrder/detail': ({ world, data }) => ({ data: orderAsked(world, data.id) }),
  'POST customer/api/thirdOrder/pay/buy': (request) => {
    const found = orderAsked(request.world, request.data.orderId)
    if (found.payTime)
      throw new Refusal('该订单已支付')
    // Mode and amount are fixed when the payment starts, but the time is taken when it completes.
    // Setting payTime is also what makes a later attempt fail the check above.
    const paid = { payName: modeAsked(request.data)?.name, payMoney: found.orderTotalMoney }
    return startPayment(request, { money: found.orderTotalMoney, title: '售货机购物', onPaid: () => Object.assign(found, paid, { payTime: hoursFromNow(0) }) })
  },

  'GET customer/api/vending/device/list': ({ world, data }) => ({
    ...paged(vendingMachinesOf(world).map(machine => ({ ...machine, dividendMoney: revenueOf(world, { deviceId: machine.deviceId }) })), data),
    dividendMoneyAll: revenueOf(world),
  }),
  'GET customer/api/vending/dividend/list': ({ world, data }) => {
    if (data.deviceId)
      vendingMachineAsked(world, data.deviceId)
    const rows = filterSales(vendingSalesOf(world), data).map(sale => ({ ...sale, params: vendingMachineAsked(world, sale.deviceId).params }))
    // The total uses the same filter as the rows, so it matches the full list behind the page.
    return { ...paged(rows, data), dividendMoneyAll: revenueOf(world, data) }
  },

  'GET customer/api/device/earning/list': ({ world, data }) => paged((isNewcomer(world) ? [] : deviceTypes).map(({ monthly, ...type }) => {
    const settled = settlementsOf(world).filter(({ deviceName }) => deviceName === type.deviceName)
    // The current month grows by 1/31 of the monthly sum each day, whatever the month's length.
    const currentMonthMoney = roundMoney(monthly * new Date().getDate() / 31)
    // The newest settlement comes first, so settled[0] is last month. A newcomer has no
    // settlements, but also no types to map, so it is not read then.
    return {
      ...type,
      currentMonthMoney,
      lastMonthMoney: settled[0].money,
      allMoney: roundMoney(sumOf(settled, ({ money }) => money) + currentMonthMoney),
    } satisfies DeviceEarning
  }), data),
  'GET customer/api/device/earning/log': ({ world, data }) => paged(settlementsOf(world), data),
}

/**
 * The id in the first link must stay that of the unpaid order that ordersIn gives to each world.
 */
export const services: Service[] = [
  // What the code on a vending machine leads to, for a browser that cannot scan
  { group: 'beer', text: '售货机订单', icon: 'drink-line', link: toPage('/pages/systemPay/device/orderPay?id=9001') },
  { group: 'beer', text: '设备权益', icon: 'chart-bar-line', link: toPage('/pages/device/index') },
]
