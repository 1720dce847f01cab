import type { Amount } from '@/common/utils/money'
import { apiClient } from '@/common/request'

/** Local days, "yyyy-mm-dd". Both empty: all time. */
export interface PanelDays { startTime: string, endTime: string }

export interface PlatformNewCount { newStoreNum?: Amount, newCustomerNum?: Amount }

/** What merchants gave up on their sales, and what was topped up offline and by agents. */
export interface PlatformProfit { allProfit?: Amount, moneyProfit?: Amount, sysProfit?: Amount, sendMoney?: Amount, agentSendMoney?: Amount }

export interface PlatformTurnover { allMoney?: Amount, cashMoney?: Amount, sysMoney?: Amount }

/** `typeid` is a value of the dictionary `h_transaction_type`. */
export interface AccountTurnover { typeid?: number, cost?: Amount }

/** The panel has a session of its own, in a cookie. Its refusals say nothing about the login to the shop. */
const ownSession = { auth: false, ignoreExpiry: true }

/** The figures are requested together: the caller reports a refusal once for all of them. */
const custom = { ...ownSession, showMsg: false }

/** The password is sent in the URL, which must therefore never be logged. */
export const loginDataPanel = (data: { username: string, password: string }) =>
  apiClient.get('system/basic/statistic/login', { data, custom: { ...ownSession, isLoading: true } })

export const getPlatformNewCount = (data: PanelDays) => apiClient.getSummary<PlatformNewCount>('customer/statistic/platform/new/count', { data, custom })

export const getPlatformProfitData = (data: PanelDays) => apiClient.getSummary<PlatformProfit>('customer/statistic/platform/profit/data', { data, custom })

export const getPlatformAccountDetail = (data: PanelDays) =>
  apiClient.get<AccountTurnover[]>('customer/statistic/platform/account/detail', { data, custom: { ...custom, isLoading: true } })

export const getPlatformPayData = (data: PanelDays) => apiClient.getSummary<PlatformTurnover>('order/pay/detail/statistic/platform/data', { data, custom })
