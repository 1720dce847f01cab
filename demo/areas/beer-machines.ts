/*
 * Shows where beer machines stand and lets their owner manage them: rename, set address and hours,
 * share the revenue and read the sales. Routes that touch one machine get it through machineAsked
 * with the request's world, then read or change that object in place. Revenue is never stored here
 * but summed from the sales on each request. New settings are checked in full before the machine
 * is changed.
 */
import type { BeerDevice, getDividendStatistics } from '../../src/common/api/machines'
import type { Service } from '../decoration/services'
import type { BeerMachine } from '../machines/beer-machines'
import type { DataOf } from '../records'
import type { DemoRequest, Routes } from '../routes'
import { recipientAsked } from '../account/members'
import { sumOf } from '../catalogue/money'
import { toPage } from '../decoration/links'
import { machineAsked, machinesAround, ownMachines, regionFields, regionText } from '../machines/beer-machines'
import { beerSalesOf, filterSales } from '../machines/revenue'
import { paged, Refusal } from '../routes'

/**
 * One sale's revenue is both rewards together: 3 and 2 count as 5.
 */
const revenueOf = (sales: ReturnType<typeof beerSalesOf>) => sumOf(sales, sale => sale.jiuquanReward + sale.diyongquanReward)

/** A level that is not sent is cleared; a point that is not sent stays. */
function setInfo(machine: BeerMachine, data: DemoRequest['data']) {
  // Empty fields count as not sent. At least three levels are needed, so two are refused, while
  // any level after the third may be missing.
  const regionIds = regionFields.filter(field => data[field]).map(field => Number(data[field]))
  if (regionIds.length < 3 || !data.deviceAddress)
    throw new Refusal('设备地址不正确')
  // The text is not used; the call stands before the assignment so that an error over the ids
  // leaves the machine as it was.
  regionText(regionIds)
  // A missing time is tested as the text "undefined" and fails the pattern.
  if (![data.beginTime, data.endingTime].every(time => /^\d\d:\d\d$/.test(time)))
    throw new Refusal('营业时间不正确')
  // Seconds are added for storage, so "09:30" is kept as "09:30:00".
  Object.assign(machine, { regionIds, deviceAddress: data.deviceAddress, beginTime: `${data.beginTime}:00`, endingTime: `${data.endingTime}:00` })
  // The point moves only when both coordinates are sent; one alone is ignored.
  if (data.gpsLat && data.gpsLgt)
    Object.assign(machine, { gpsLat: Number(data.gpsLat), gpsLgt: Number(data.gpsLgt) })
}

/** Where the beer machines stand, and their owner's side. */
export const routes: Routes = {
  'GET drink/api/device/nearby': ({ world, data }) => paged(machinesAround(world, data), data),

  'GET drink/cus/device/list': ({ world, data }) => {
    // The rows of all machines are built before paging, each with the revenue of its own sales.
    const rows = ownMachines(world).map(({ id, deviceId, deviceName, beginTime, endingTime, deviceAddress }) => (
      {
        id,
        deviceId,
        deviceName,
        beginTime,
        endingTime,
        deviceAddress,
        params: { dividendMoney: revenueOf(filterSales(beerSalesOf(world), { deviceId })) },
      } satisfies BeerDevice
    ))
    // The total covers all the shopper's sales, not just those of the machines on this page.
    return { ...paged(rows, data), dividendMoneyAll: revenueOf(beerSalesOf(world)) }
  },
  'GET drink/cus/device/getInfo/:deviceId': ({ world, params }) => {
    const { id, deviceAddress, beginTime, endingTime, gpsLat, gpsLgt, regionIds } = machineAsked(world, 'deviceId', params.deviceId)
    // The reverse of what setInfo stores: the position in regionIds picks the field name, and the
    // ids go out as strings. The inner id is a region's and hides the machine's.
    const regions = Object.fromEntries(regionIds.map((id, level) => [regionFields[level], String(id)]))
    return {
      data: { id, deviceAddress, beginTime, endingTime, gpsLat, gpsLgt, ...regions, params: { addressCn: regionText(regionIds) } } satisfies BeerDevice,
    }
  },
  'POST drink/cus/device/update': ({ world, data }) => {
    const machine = machineAsked(world, 'id', data.id)
    // The presence of deviceName decides what is updated. With it, even when empty, only the name
    // changes and other fields are ignored; 30 characters pass and 31 are refused.
    if (data.deviceName === undefined)
      setInfo(machine, data)
    else if (data.deviceName.length > 30)
      throw new Refusal('设备名称不能超过30个字')
    else
      machine.deviceName = data.deviceName
    return {}
  },

  'GET drink/cus/device/authorize/info/:deviceId': ({ world, params }) => {
    // recommendPhone is taken out of the sharing and sent beside data, not inside it.
    const { recommendPhone, ...data } = machineAsked(world, 'deviceId', params.deviceId).sharing
    return { data, recommendPhone }
  },
  'GET drink/cus/device/authorize/update': ({ world, data: { deviceId, userPhone, scale, recommendPhone } }) => {
    const machine = machineAsked(world, 'deviceId', deviceId)
    // Called for the check alone, before the sharing is replaced; the recommender is optional and
    // looked up only when sent.
    recipientAsked(world, userPhone)
    if (recommendPhone)
      recipientAsked(world, recommendPhone)
    // The test is negated so that a scale that is no number is refused too: NaN fails both
    // comparisons. 100 is allowed, 0 is not.
    if (!(Number(scale) > 0 && Number(scale) <= 100))
      throw new Refusal('赠送比例不正确')
    machine.sharing = { userPhone, dividendScale: Number(scale), recommendPhone }
    return {}
  },

  'GET drink/cus/dividendLog/list': ({ world, data }) => {
    // A requested machine is looked up first, so an error over its id comes before any sales are
    // filtered.
    if (data.deviceId)
      machineAsked(world, 'deviceId', data.deviceId)
    // The name is read from the machine at each request, so a renamed machine shows its new name
    // on old sales as well.
    const rows = filterSales(beerSalesOf(world), data).map(sale => ({ ...sale, deviceName: machineAsked(world, 'deviceId', sale.deviceId).deviceName }))
    return { data: paged(rows, data) }
  },
  'GET drink/cus/dividendLog/myReward/statistics': ({ world }) => ({
    data: {
      jiuquanReward: sumOf(beerSalesOf(world), sale => sale.jiuquanReward),
      diyongquanReward: sumOf(beerSalesOf(world), sale => sale.diyongquanReward),
    } satisfies DataOf<typeof getDividendStatistics>,
  }),
}

export const services: Service[] = [
  { group: 'beer', text: '我的设备', icon: 'fridge-line', link: toPage('/pages/tools/beerDevice/device') },
]
