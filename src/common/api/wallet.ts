import type { ChainContractInfo } from './tokens'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath } from '@/common/request'

/** What somebody earned in one role. */
export interface ProfitStatistic {
  /** Points held … */
  jifenAll?: number | string
  /** … subsidy of the last period, and of all periods. */
  lastReward?: number | string
  hadSendAll?: number | string
}

/** Points as 1 a user, 2 a merchant, 3 an agent. */
export function getUserProfitStatistic(data: { modelType: 1 | 2 | 3 }) {
  return apiClient.get<ProfitStatistic | null>('customer/api/profit/statistic', { data })
}

/** Where an account is kept: nothing for an ordinary one, its node for one on a chain. */
export function getAccountStrategy(data: { strategy: string }, { isLoading = false } = {}) {
  return apiClient.get<ChainContractInfo | null>('customer/api/account/strategy', { data, custom: { goLogin: true, isLoading } })
}

/** The reward that an order paid outside the app has earned. */
export function getActivityProfitMoney(data: { payCode: string }) {
  return apiClient.get<number>('customer/api/activity/profit/money', { data, custom: { auth: false } })
}

/** One movement on an account. */
export interface AccountRecord {
  id: number | string
  remark?: string
  createTime?: string
  /** 1 income, 0 expense. */
  isout: Code
  cost?: number | string
  /** Its category, a value of the dictionary `h_transaction_type`. */
  typeid?: number
  paycode?: string
  /** The amount of a pension record. */
  last?: number | string
}

interface AccountRecordQuery extends PageQuery {
  strategy?: string
  /** Both directions when absent. */
  isout?: 0 | 1
  beginTime?: string
  endTime?: string
  typeid?: number | string
}

export function getAccountRecordList(data: AccountRecordQuery) {
  return apiClient.getPage<AccountRecord>('customer/api/account/records', { data })
}

/** The records of the part of an account that cannot be spent yet. */
export function getFrozenRecordList(data: AccountRecordQuery) {
  return apiClient.getPage<AccountRecord>('customer/api/account/frozen/records', { data })
}

/** Whether an account may be given to another user (`turn`), and converted into another own one. */
export function getAccountSwitch(strategy: string) {
  return apiClient.get<never, { turn?: unknown, convert?: unknown }>('customer/api/account/switch', { data: { strategy } })
}

export interface AccountTransferRule {
  /** One unit of the account gives so many. */
  operationa?: number | string | null
  /** The fee: a percentage when `scaleType` is 1, else a fixed amount. */
  scale?: number | string | null
  scaleType?: Code | null
}

export function getAccountTransferRule(strategy: string) {
  return apiClient.get<never, { rule?: AccountTransferRule | null }>('customer/api/account/transfer/rule', { data: { strategy } })
}

interface Arrival { arrivalMoney?: number | string, arrivalTime?: string }

/** `userName` is the recipient's phone number or e-mail address. */
export function transferAccount(data: { payword: string, money: string | number, userName: string, strategy: string }) {
  return apiClient.post<never, Arrival & { arrivalUser?: string }>('customer/api/account/transfer', { data, custom: { isLoading: true } })
}

export interface AccountConvertRule extends AccountTransferRule {
  id: number | string
  /** Name of the target account. */
  name: string
  targetStrategy: string
  /** 1: up to `deductRatio` percent of the fee may be paid from the account `deductStrategy`, which holds `deductMoney`. */
  deductOpen?: Code | null
  deductRatio?: number | string | null
  deductStrategy?: string | null
  params?: { deductMoney?: number | string | null } | null
}

export function getAccountConvertRule(strategy: string) {
  return apiClient.get<never, { rule?: AccountConvertRule[] | null }>(apiPath`customer/api/account/convert/rule/${strategy}`)
}

/** The server takes this by GET alone, so its URL holds the pay password: it is never to be logged or cached. */
export function convertAccount(data: { payword: string, strategy: string, money: string, target: string, deduct: 0 | 1 }) {
  return apiClient.get<never, Arrival & { arrivalStrategy?: string }>('customer/api/account/do/convert', {
    data,
    header: { 'Cache-Control': 'no-store' },
    custom: { isLoading: true, showMsg: true },
  })
}
