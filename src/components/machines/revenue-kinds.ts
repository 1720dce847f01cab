import type { BeerDeviceRevenueRecord, RevenueRecordFilter, TotalRevenue, VendingRevenueRecord } from '@/common/api/machines'
import type { Page, PageQuery } from '@/common/request'
import { getDeviceDividendLog, getVendingRevenueLog } from '@/common/api/machines'
import { asSent, figure } from '@/common/machines'
import { timeText } from '@/common/utils/date'

type RevenueRecord = BeerDeviceRevenueRecord & VendingRevenueRecord

type Row = (record: RevenueRecord) => { label: string, text: string, copy?: string }

interface RevenueKind {
  api: (query: PageQuery & RevenueRecordFilter) => Promise<Page<RevenueRecord> & TotalRevenue>
  /** The page is about the machine that its query names. */
  ofOne: boolean
  /** What stands above the records: the rewards of all beer machines, or the total that comes with the rows. */
  head?: 'rewards' | 'total'
  rows: Row[]
}

const price = (field: 'orderMoney' | 'orderPayMoney'): Row => record => ({ label: '订单金额', text: asSent(record[field]) })
const revenue = (label: string, field: keyof RevenueRecord & ('dividendMoney' | `${string}Reward`)): Row => record => ({ label, text: figure(record[field]) })
const order: Row = ({ orderId }) => ({ label: '订单编号', text: orderId ?? '', copy: orderId ?? undefined })
const machine: Row = ({ deviceName, params }) => ({ label: '设备名称', text: deviceName ?? params?.deviceName ?? '' })
const time: Row = ({ createTime }) => ({ label: '支付时间', text: timeText(createTime) })

const vouchers = revenue('消费券收益', 'diyongquanReward')
const vendingAmounts = [price('orderPayMoney'), revenue('收益金额', 'dividendMoney')]

/** Everything in which the four pages of revenue records differ. */
export const revenueKinds: Record<'allBeer' | 'oneBeer' | 'allVending' | 'oneVending', RevenueKind> = {
  allBeer: { api: getDeviceDividendLog, ofOne: false, rows: [price('orderMoney'), revenue('酒券收益', 'jiuquanReward'), vouchers, order, machine, time] },
  oneBeer: { api: getDeviceDividendLog, ofOne: true, head: 'rewards', rows: [price('orderMoney'), revenue('可赠酒券收益', 'canSendReward'), vouchers, time] },
  allVending: { api: getVendingRevenueLog, ofOne: false, head: 'total', rows: [...vendingAmounts, order, machine, time] },
  oneVending: { api: getVendingRevenueLog, ofOne: true, head: 'total', rows: [...vendingAmounts, time] },
}
