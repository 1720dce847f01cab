// Points that are kept as tokens: rights value, ZEB and its flames, vouchers, and their records on the chain.
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient, jsonHeader } from '@/common/request'

const masked = { isLoading: true }
const guests = { auth: false }

/** The vouchers that one unit of rights value gives. */
export const getRightsValueInfo = () => apiClient.get<Amount>('customer/api/token/rights/price')

export const getTokenIncrement = () => apiClient.get<{ createTime?: string, moneyall?: Amount }[] | null>('customer/api/token/increment')

/** The rights value of one order. */
export interface RightsRecord {
  id: number | string
  paycode?: string
  /** 0 pending, 1 confirmed; anything else failed. */
  status: Code
  commodityurl?: string
  commodityname?: string
  cost?: Amount
  createTime?: string
}

/** `time` is a month: "2026-05". */
export const getRightsRecordList = (data: PageQuery & { time?: string }) => apiClient.getPage<RightsRecord>('customer/api/token/rights/records', { data })

/** Responds with the vouchers credited. */
export function convertRightsToVoucher(data: { payWord: string, money: string }) {
  return apiClient.post<Amount>('customer/api/token/convert', { data, custom: masked })
}

export interface ChainContractInfo {
  userAddress?: string
  contractAddress?: string
  contractCreate?: string
  contractName?: string
  /** The chain's id. */
  bizid?: string
  contractType?: string
  /** HTML. */
  contractCode?: string
  /** JSON text. */
  nodeInformation?: string | null
}

export interface TokenRecord {
  id: number | string
  hash?: string
  createTime?: string
  /** 0 pending, 1 succeeded, 2 failed. */
  status?: Code
  /** The chain's receipt, as JSON text. */
  transactionJson?: string | null
  transNumber?: Amount
}

export const getTokenRecordList = (data: PageQuery) => apiClient.getPage<TokenRecord>('customer/api/contract/transaction/list', { data })

export const getChainTransaction = (id: string) => apiClient.get<TokenRecord | null>('customer/api/contract/transaction/get', { data: { id } })

export interface FlameTask {
  ruleName: string
  /** How often it can be done; -1 without limit. */
  times: number
  completedCount?: number | null
  /** The reward, and the account that it goes to. */
  fixedValue?: Amount
  strategy?: string
  btName?: string
  url?: string
  /** Only 1 is shown. */
  status: Code
}

export const getFlameTaskList = (data: PageQuery) => apiClient.getPage<FlameTask>('customer/api/flame/tasks', { data })

export const getTokenPrice = () => apiClient.get<{ currentPrice?: Amount } | null>('customer/api/flame/price')

/** Makes the whole ZEB balance usable, at a cost in flames. */
export const extractFlame = () => apiClient.post('customer/api/flame/extract', { custom: masked })

/** The points that can be exchanged, and the vouchers that they would give. */
export const getTokenAccountInfo = () => apiClient.getSummary<{ currentMoney: Amount, convertMoney: Amount }>('customer/api/account/convert/token/info')

export function getConvertTrend() {
  return apiClient.get<{ date?: string, value?: Amount }[] | null>('/customer/api/account/convert/trend/data', { custom: guests })
}

export const getConvertTokenPrice = () => apiClient.getSummary<{ price: Amount }>('customer/api/account/convert/token/price', { custom: guests })

export function convertTokenToVoucher(data: { money: string, payword: string }) {
  return apiClient.post('/customer/api/account/convert/do/convert', { data, header: jsonHeader, custom: masked })
}
