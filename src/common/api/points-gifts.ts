import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient, jsonHeader } from '@/common/request'

/** Points as 1 a user, 2 a merchant, 3 an agent. */
interface OfModel { modelType?: string }

export interface PointsGiveSummary {
  /** Points obtained, and the vouchers already paid for them. */
  jifenAll?: Amount
  hadSendAll?: Amount
  /** Points that may be given away or converted. */
  canUse?: Amount
  /** Percentages. */
  convertFee?: Amount
  turnFee?: Amount
}

export const getPointsGiveConfig = (data: OfModel) => apiClient.getSummary<PointsGiveSummary>('customer/profit/config', { data })

/** The points of one order. */
export interface PointsGiveRecord {
  id: number | string
  orderId?: string
  orderMoney?: Amount
  allJifen?: Amount
  /** Vouchers paid so far, in `hadSendPeriod` periods. */
  hadSendDeduction?: Amount
  hadSendPeriod?: number
  /** Points given away. */
  turnMoney?: Amount
  sendTypeName?: string
  createTime?: string
  updateTime?: string
}

export const getPointsGiveList = (data: PageQuery & OfModel) => apiClient.getPage<PointsGiveRecord>('customer/profit/list', { data })

export interface PointsGivePeriod { period: number, money?: Amount, updateTime?: string }

export function getPointsGiveDetailList(data: PageQuery & { id?: string, hadSendPeriod?: string }) {
  return apiClient.getPage<PointsGivePeriod>('customer/profit/periods', { data })
}

export interface PointsTransferLogEntry {
  serialNo: string
  /** 0 a gift to `targetPhone`; anything else a conversion into `convertStrategyName`. */
  type: Code
  targetPhone?: string
  convertStrategyName?: string
  sendMoney?: Amount
  createTime?: string
}

export const getPointsTransferLog = (data: PageQuery) => apiClient.getPage<PointsTransferLogEntry>('customer/profit/log', { data })

interface Move extends OfModel { payword: string, sendMoney: string }
interface Gift extends Move { sendTarget: string, validatorCode: string }

const move = (path: string, data: Move) => apiClient.post(path, { data, header: jsonHeader, custom: { isLoading: true } })

/** `covertStrategy` is the server's spelling. */
export const convertPointsGive = (data: Move & { covertStrategy: string }) => move('customer/profit/do/convert', data)

export const givePoints = (data: Gift) => move('customer/profit/turn', data)

/** Gives from the points of one order. */
export const giveSinglePoints = (data: Gift & { id: string }) => move('customer/profit/single/turn', data)
