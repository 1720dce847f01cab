/*
 * Makes up the sales of the caller's beer and vending machines and filters them for a request. One
 * generator, sales, spreads plain sales over the machines; beerSalesOf and vendingSalesOf then
 * rename the money field and add the shares derived from it.
 */
import type { BeerDeviceRevenueRecord, VendingDevice, VendingRevenueRecord } from '../../src/common/api/machines'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import { roundMoney } from '../catalogue/money'
import { hoursFromNow } from '../catalogue/time'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { ownMachines } from './beer-machines'

export function vendingMachinesOf(world: World) {
  return isNewcomer(world)
    ? []
    : [
      { id: 1, deviceId: 'VM2301', dividendType: 1, params: { deviceName: '银杏里北门饮料机', regionName: '长沙市岳麓区稻香镇 银杏里北门' } },
      { id: 2, deviceId: 'VM2302', dividendType: 2, params: { deviceName: '书香雅苑零食柜', regionName: '长沙市岳麓区稻香镇 书香雅苑 3 栋大堂' } },
    ] satisfies Plain<VendingDevice>[]
}

/**
 * The list holds only the caller's machines, so an unknown id and somebody else's machine get the
 * same refusal. A newcomer is refused for any id.
 */
export function vendingMachineAsked(world: World, deviceId: unknown) {
  const machine = vendingMachinesOf(world).find(machine => machine.deviceId === deviceId)
  if (!machine)
    throw new Refusal('您不是该设备的机主')
  return machine
}

/** What customers paid at some machines during the last two months, the newest first. */
function sales(machines: { deviceId: string }[], prices: number[], firstNumber: number) {
  // Each machine adds 23 sales, and the step shrinks as machines are added, so the span stays near
  // 59 days: three machines give 69 sales about 20.7 hours apart. No machines give an empty list,
  // and the divisions never run.
  return Array.from({ length: machines.length * 23 }, (_, index) => ({
    id: firstNumber - index,
    deviceId: machines[(index + Math.floor(index / 5)) % machines.length].deviceId,
    payId: `P${firstNumber - index}`,
    orderId: `D${(firstNumber - index) * 3}`,
    money: prices[index * 3 % prices.length],
    createTime: hoursFromNow(-2.3 - index * 62 / machines.length),
  }))
}

/**
 * A sale of 18 earns 1.8, 1.8 and 0.9.
 */
export const beerSalesOf = defineState(world => sales(ownMachines(world), [18, 28, 36, 12, 72, 22, 54], 26_120_469).map(({ money, ...sale }) => (
  {
    ...sale,
    orderMoney: money,
    jiuquanReward: roundMoney(money * 0.1),
    canSendReward: roundMoney(money * 0.1),
    diyongquanReward: roundMoney(money * 0.05),
  } satisfies BeerDeviceRevenueRecord
)))

export const vendingSalesOf = defineState(world => sales(vendingMachinesOf(world), [3.5, 6, 12.5, 4, 9, 15.8, 5.5], 26_310_246).map(({ money, ...sale }) => (
  { ...sale, orderPayMoney: money, dividendMoney: roundMoney(money * 0.2) } satisfies VendingRevenueRecord
)))

/** The sales that a request's filter leaves. */
export function filterSales<Sale extends { deviceId: string, payId: string, createTime: string }>(all: Sale[], filter: Record<string, string | undefined>) {
  // The default bounds lie below and above any day when compared as text, so a missing date leaves
  // that side open.
  const { deviceId, payId = '', 'params[beginTime]': from = '', 'params[endTime]': to = '9999' } = filter
  return all.filter((sale) => {
    // Cutting the time off makes both end days count in full.
    const day = sale.createTime.slice(0, 10)
    return (!deviceId || sale.deviceId === deviceId) && sale.payId.includes(payId.trim()) && day >= from && day <= to
  })
}
