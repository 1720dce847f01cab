/*
 * Builds a world's list of beer machines from a fixed table of sites and answers lookups on it.
 * The records carry an isOwn mark, which machineAsked checks before it hands one out and
 * ownMachines uses as its filter, while machinesAround searches owned and foreign machines alike.
 * regionText stands apart: it turns a chain of region ids back into address text.
 */
import type { BeerDevice, getDeviceAuthorizeInfo } from '../../src/common/api/machines'
import type { DataOf, ResponseOf } from '../records'
import type { World } from '../world'
import { provincesOf, regionsIn, splitRegions } from '../addresses/regions'
import { distance, toSpot } from '../maps/ground'
import { locate } from '../maps/search'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

const town = '湖南省长沙市岳麓区稻香镇'

/** The first three are the shopper's. */
const sites: [name: string, region: string, street: string][] = [
  ['梧桐里精酿小馆 1 号机', town, '梧桐里精酿小馆吧台旁'],
  ['炭香小院烧烤店', town, '炭香小院烧烤门口'],
  ['株洲神农城夜市', '湖南省株洲市天元区', '神农大道88号夜市东入口'],
  ['望溪生活广场 B1', town, '望溪生活广场负一层美食街'],
  ['小满便利店', town, '小满便利店内'],
  ['老灶台家常菜', town, '老灶台家常菜一楼大厅'],
  ['云麓超市', town, '云麓超市入口右侧'],
  ['桥头夜宵街', town, '桥头酸奶店隔壁'],
  ['溪畔茶馆露台', town, '溪畔茶馆二楼露台'],
]

type Sharing = DataOf<typeof getDeviceAuthorizeInfo> & Pick<ResponseOf<typeof getDeviceAuthorizeInfo>, 'recommendPhone'>

const firstSharing: Sharing = { userPhone: '13900139000', dividendScale: 30, recommendPhone: '13700005608' }

export const regionFields = ['licenseAddrProvince', 'licenseAddrCity', 'licenseAddrArea', 'licenseAddrTown'] as const

/**
 * Numbers and ownership follow from the position in sites, so reordering the rows changes both.
 * The third row becomes id 3 and BM8603 and is the caller's; the fourth becomes BM8604 and is not.
 * A newcomer owns none.
 */
const machinesIn = defineState(world => sites.map(([deviceName, region, deviceAddress], index) => {
  const { lat, lng } = locate(region + deviceAddress)
  return {
    id: index + 1,
    deviceId: `BM${8601 + index}`,
    isOwn: index < 3 && !isNewcomer(world),
    deviceName,
    deviceAddress,
    beginTime: index === 1 ? '17:30:00' : '10:00:00',
    endingTime: index === 1 ? '02:00:00' : '23:00:00',
    regionIds: splitRegions(region).regions.map(({ id }) => id),
    gpsLat: lat,
    gpsLgt: lng,
    sharing: index ? {} : firstSharing,
  }
}))

export type BeerMachine = ReturnType<typeof machinesIn>[number]

export const ownMachines = (world: World) => machinesIn(world).filter(({ isOwn }) => isOwn)

/** A machine of the caller, by its number or by its record. */
export function machineAsked(world: World, field: 'deviceId' | 'id', value: unknown) {
  // Both sides are compared as text, so 3 and '3' find the same machine.
  const machine = machinesIn(world).find(machine => String(machine[field]) === String(value))
  if (!machine)
    throw new Refusal('设备不存在')
  if (!machine.isOwn)
    throw new Refusal('您不是该设备的机主')
  return machine
}

/** Refuses ids that do not lie one inside the other. */
export function regionText(ids: number[]) {
  // Level 0 is looked up among the provinces, and each later id among the regions inside the id
  // before it, so a real town under the wrong city is refused. An empty list gives an empty text.
  return ids.map((id, level) => {
    const region = (level ? regionsIn(ids[level - 1]) : provincesOf()).find(region => region.id === id)
    if (!region)
      throw new Refusal('设备地址不正确')
    return region.name
  }).join('')
}

/** Everybody's machines, the nearest first. */
export function machinesAround(world: World, { latitude, longitude, keyword = '' }: Record<string, string>) {
  const here = toSpot({ lat: Number(latitude), lng: Number(longitude) })
  // The filter and the map make new arrays, so the sort at the end leaves the stored list in its
  // own order.
  return machinesIn(world)
    .filter(({ deviceName, deviceAddress }) => `${deviceName} ${deviceAddress}`.includes(keyword.trim()))
    .map(({ id, deviceName, deviceAddress, gpsLat: lat, gpsLgt: lng }) => (
      {
        id,
        deviceName,
        deviceAddress,
        btsLat: lat.toFixed(6),
        btsLgt: lng.toFixed(6),
        distance: Math.round(distance(here, toSpot({ lat, lng }))),
      } satisfies BeerDevice
    ))
    .sort((a, b) => a.distance - b.distance)
}
