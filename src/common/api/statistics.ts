import type { Amount } from '@/common/utils/money'
import { apiClient } from '@/common/request'

/** The server chooses how many days "sevenDay" covers. */
interface PayReportCount { sevenDayCount?: Amount, toDayCount?: Amount, sevenDaySum?: Amount, storeProfitSum?: Amount, toDaySum?: Amount }

interface PayReportDays {
  countList?: { dataTime?: string, count?: Amount }[]
  sumList?: { dataTime?: string, sumMoney?: Amount }[]
}

/** In percent; it may pass 100. */
export interface SubsidyProgress { profitRatio?: Amount }

export const getPayReportCount = () => apiClient.getSummary<PayReportCount>('order/pay/report/count')

export const getPayReportList = () => apiClient.getSummary<PayReportDays>('order/pay/report/list')

export const getPayReportProgress = () => apiClient.getSummary<SubsidyProgress>('order/pay/report/progress')

export const getPayReportArea = () => apiClient.get<{ name?: string, money?: Amount }[]>('order/pay/report/area')

export const getAgentProfitProgress = (agentId: string) =>
  apiClient.getSummary<SubsidyProgress>('customer/system/agent/profit/data/report/progress', { data: { agentId } })

/** In its lists `id` is a count, not a key. */
export interface QueueStatistics {
  countAll?: Amount
  userNum?: Amount
  lineupMoney?: Amount
  lineupOutMoney?: Amount
  /** Participants of each day. */
  dayList?: { payTime?: string, id?: Amount }[]
  /** Orders paid out on each day. */
  beerOrderList?: { day?: string, id?: Amount }[]
  /** All orders of each day. */
  beerOrderListAll?: { day?: string, id?: Amount }[]
}

/** What each of them means stands beside it in `pages/charts/report-tables.ts`. */
export type ReportField
  = | 'oneMoney' | 'payMoneyAll' | 'threeMoney' | 'threeMoneys' | 'fourMoney' | 'fourMoneys' | 'sixMoney' | 'destroyXffMoney'
    | 'sevenMoney' | 'twoMoney' | 'fiveMoney' | 'dayGiveTokenNum'
    | 'xffMoneyAll' | `${'store' | 'user' | 'agent'}${'' | 'hadSend'}XffMoneyAll`
    | 'eightMoney'
    | 'nineMoney' | 'poolMoney' | 'frozenTokenAll' | 'frozenPoolMoney' | 'initialUnitPrice' | 'qyPrice' | 'currentPrice'

export type OperationsReport = Partial<Record<ReportField, Amount>> & { priceList?: { createTime?: string, tokenPrice?: Amount }[] }

// The read word is sent in these two URLs, which must therefore never be logged

export const getQueueStatistics = (readWord: string) => apiClient.getSummary<QueueStatistics>('drink/api/line/up/statistics', { data: { readWord } })

export const getTokenStatistics = (readWord: string) =>
  apiClient.getSummary<OperationsReport>('customer/api/token/statistics', { data: { readWord }, custom: { isLoading: true } })
