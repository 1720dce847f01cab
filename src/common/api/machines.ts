import type { RegionId } from './address'
import type { MachinePayMode } from './beer'
import type { PayResponse } from './pay'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient, apiPath } from '@/common/request'

/** What an owner sets of a beer machine's place and hours. */
interface BeerDeviceInfo {
  /** Times of day. */
  beginTime?: string | null
  endingTime?: string | null
  /** The street part of the address. */
  deviceAddress?: string | null
  licenseAddrProvince?: RegionId | null
  licenseAddrCity?: RegionId | null
  licenseAddrArea?: RegionId | null
  licenseAddrTown?: RegionId | null
  gpsLgt?: Amount
  gpsLat?: Amount
}

export interface BeerDevice extends BeerDeviceInfo {
  /** Id of the record of the machine. */
  id: number
  /** The machine number, by which its owner's pages name it. */
  deviceId?: string | null
  deviceName?: string | null
  /** Where it stands, in the list of nearby machines. */
  btsLat?: Amount
  btsLgt?: Amount
  /** In metres. */
  distance?: number | null
  params?: { addressCn?: string | null, dividendMoney?: Amount } | null
}

/** The machines around a point, the nearest first. */
export function getBeerDeviceList(data: PageQuery & { latitude: number, longitude: number, keyword?: string }) {
  return apiClient.getPage<BeerDevice>('drink/api/device/nearby', { data })
}

/** The owner's revenue from all of them stands beside the rows. */
export interface TotalRevenue { dividendMoneyAll?: Amount }

export const getMyDeviceList = (data: PageQuery) => apiClient.getPage<BeerDevice, TotalRevenue>('drink/cus/device/list', { data })

export const getBeerDeviceInfo = (deviceId?: string) =>
  apiClient.get<BeerDevice | null>(apiPath`drink/cus/device/getInfo/${deviceId}`, { custom: { isLoading: true } })

export const updateDeviceInfo = (data: { id: number } & ({ deviceName: string } | BeerDeviceInfo)) => apiClient.post('drink/cus/device/update', { data })

/** With whom a machine's revenue is shared: the shop owner, their percentage, and who referred them. */
export function getDeviceAuthorizeInfo(deviceId?: string) {
  return apiClient.get<{ userPhone?: string | null, dividendScale?: Amount } | null, { recommendPhone?: string | null }>(
    apiPath`drink/cus/device/authorize/info/${deviceId}`,
    { custom: { isLoading: true } },
  )
}

/** The server takes it by GET alone: it is never to be repeated or cached. */
export function updateDeviceAuthorize(data: { userPhone: string, scale: string, recommendPhone: string, deviceId?: string }) {
  return apiClient.get('drink/cus/device/authorize/update', { data, header: { 'Cache-Control': 'no-store' } })
}

export interface RevenueRecordFilter {
  'deviceId'?: string
  'payId'?: string
  /** Days: "yyyy-mm-dd". */
  'params[beginTime]'?: string
  'params[endTime]'?: string
}

interface RevenueRecord { id: number, payId?: string | null, orderId?: string | null, createTime?: string | null }

export interface BeerDeviceRevenueRecord extends RevenueRecord {
  orderMoney?: Amount
  /** Revenue in wine coupons, in giftable ones, and in vouchers. */
  jiuquanReward?: Amount
  canSendReward?: Amount
  diyongquanReward?: Amount
  deviceName?: string | null
}

export interface VendingRevenueRecord extends RevenueRecord {
  orderPayMoney?: Amount
  dividendMoney?: Amount
  params?: { deviceName?: string | null } | null
}

export const getDeviceDividendLog = (data: PageQuery & RevenueRecordFilter) =>
  apiClient.getPage<BeerDeviceRevenueRecord>('drink/cus/dividendLog/list', { data })

/** What all beer machines of the owner have earned. */
export const getDividendStatistics = () =>
  apiClient.getSummary<{ jiuquanReward: Amount, diyongquanReward: Amount }>('drink/cus/dividendLog/myReward/statistics')

export function getVendingRevenueLog(data: PageQuery & RevenueRecordFilter) {
  return apiClient.getPage<VendingRevenueRecord, TotalRevenue>('customer/api/vending/dividend/list', { data })
}

export interface VendingDevice {
  id: number
  deviceId?: string | null
  dividendType?: Code | null
  dividendMoney?: Amount
  params?: { deviceName?: string | null, regionName?: string | null } | null
}

export const getVendingDeviceList = (data: PageQuery) => apiClient.getPage<VendingDevice, TotalRevenue>('customer/api/vending/device/list', { data })

/** What a customer chose at a vending machine. */
export interface DeviceOrder {
  orderId?: string | null
  /** JSON text of a list of `DeviceGoods`. */
  goods?: string | null
  orderTotalMoney?: Amount
  payTime?: string | null
  payName?: string | null
  payMoney?: Amount
  orderCost?: Amount
}

/** `amount` is that of the whole line, in cents. */
export interface DeviceGoods { goodsId?: number | string, name?: string, goodsNumber?: number, amount?: Amount }

export const getDeviceOrderDetail = (id?: string) => apiClient.get<DeviceOrder | null>('customer/api/thirdOrder/detail', { data: { id } })

export function getDevicePayModeList() {
  return apiClient.get<MachinePayMode[] | null>('system/api/paymode/payList', {
    data: { fromType: 'app', payType: 'FAST,JINQIANBA,SYS' },
    custom: { isLoading: true, auth: false },
  })
}

export function payDeviceOrder(data: { orderId?: string, payId: number | string, payword?: string, bindCardId?: string }) {
  return apiClient.post<unknown, PayResponse>('customer/api/thirdOrder/pay/buy', { data, custom: { goLogin: true } })
}

/** What the user's devices of one type have earned. */
export interface DeviceEarning {
  icon?: string | null
  deviceName?: string | null
  deviceNum?: number | null
  allMoney?: Amount
  /** Still frozen. */
  currentMonthMoney?: Amount
  lastMonthMoney?: Amount
}

export interface DeviceSettlement { remark?: string | null, settleDate?: string | null, money?: Amount }

export const getDeviceEarningList = (data: PageQuery) => apiClient.getPage<DeviceEarning>('customer/api/device/earning/list', { data })

export const getDeviceEarningLog = (data: PageQuery) => apiClient.getPage<DeviceSettlement>('customer/api/device/earning/log', { data })
