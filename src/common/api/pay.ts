import type { Code } from '@/common/utils/code'
import { apiClient, apiPath, jsonHeader } from '@/common/request'

/** The response to whatever creates something payable, or pays it, and of a status request. */
export interface PayResponse {
  /** 200: accepted, or paid. 302: the payment is still on its way. */
  code: number
  msg: string
  /** What the pay channel wants to be given. */
  data?: any
  /** Names the payment in every later request. */
  paycode?: string
  /** "1": nothing is left to pay. */
  state?: string | number
  /** Kind of a quick payment. */
  subPayType?: string
}

/** What a request that pays adds to its own fields. */
export interface PayFields {
  payId: number | string
  /** Where the payment comes from: the app. */
  fromType: string
  /** The six digits, for the shop's own accounts. */
  payword?: string
  /** The bank card, for modes that need one. */
  bindCardId?: string
}

/** One way to pay. */
export interface PayMode {
  id: number | string
  name: string
  icon: string
  /** Channel: SYS is an account of the user, WX, ZFB, FAST … */
  type: string
  /** The account that pays, when it is one of the user's. */
  strategy?: string
  subPayType?: string
  /** 2: a bound bank card has to be chosen first. */
  fastPayType?: Code
  minPayMoney?: number | string
  maxPayMoney?: number | string
  isDefault?: 'Y' | 'N'
  /** What is on the account that pays. */
  money?: number | string
}

/** Asks for a status. A payment on its way is a response too; whatever else is not "paid" fails. */
async function payResult(path: string) {
  const response = await apiClient.get<{ payMoney?: number }, PayResponse>(path, { custom: { getError: true, showMsg: false } })
  if (response.code !== 200 && response.code !== 302)
    throw response
  return response
}

export const getGoodsPayResult = (paycode: string) => payResult(apiPath`order/api/pay/result/${paycode}`)
export const getRechargePayResult = (paycode: string) => payResult(apiPath`customer/api/recharge/result/${paycode}`)
export const getFormOrderPayResult = (paycode: string) => payResult(apiPath`order/api/form/pay/result/${paycode}`)
export const getStorePayResult = (paycode: string) => payResult(apiPath`order/api/store/pay/result/${paycode}`)

/** The status queries by names that storage can keep. */
export const payResultQueries = { goods: getGoodsPayResult, recharge: getRechargePayResult, form: getFormOrderPayResult, store: getStorePayResult }

/** Confirms a card payment with the code that the bank has sent. */
export function confirmQuickPayment(query: { smsCode: string, merOrderNo: string }) {
  return apiClient.get('system/api/bank/quick/paymentConfirmation', { data: query, header: jsonHeader, custom: { isLoading: true } })
}

interface PayModeQuery {
  doType: '1'
  /** Codes of the channels that may be offered, joined by commas. */
  payType: string
  proIds?: string
  fromType: string
  type?: number | string
  isDefault?: 'N'
}

export const getPayModeList = (query: PayModeQuery) => apiClient.get<PayMode[]>('customer/api/pay/modes', { data: query })

/** Where a bank transfer goes. */
export interface TransferInfo { payMoney: number, payee: string, accountNo: string, bankName: string, subbranch: string, tips?: string }

export const getOfflinePayInfo = (code: string) => apiClient.post<never, TransferInfo>(apiPath`order/api/pay/offline/info/${code}`)

/** Hands in the proof of a bank transfer: URLs of pictures, joined by commas. */
export const submitOfflinePay = (proof: { payCode: string, voucherUrl: string }) =>
  apiClient.post('order/api/pay/offline/submit', { data: proof, custom: { isLoading: true } })
