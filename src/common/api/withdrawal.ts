import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath } from '@/common/request'

export interface WithdrawSettings {
  /** The number 1 closes withdrawals, in spite of its name. */
  isopen?: Code
  /** The fee: a fraction of the amount when `scaleModel` is 1, else a fixed amount. */
  scale?: number | string | null
  scaleModel?: Code | null
  minval?: number | string | null
  maxval?: number | string | null
}

export const getWithdrawSettings = () => apiClient.get<WithdrawSettings | null>('customer/api/cash/setting')

export interface CashMode {
  /** Goes back as `payType`. */
  remark: string
  /** "cash.mode.yhk" a bank card, "cash.mode.wx" WeChat, "cash.mode.zfb" Alipay. */
  configKey: string
  configName: string
}

export const getCashModeConfig = () => apiClient.get<CashMode[] | null>('system/cash/setting/config')

/** To a bound card by its `bankid`, or to the account that `bankcode` names. */
export function applyWithdraw(data: { payword: string, cashmoney: string, payType?: string, strategy?: string, bankid?: BankCard['id'], bankcode?: string }) {
  return apiClient.post('customer/api/cash', { data, custom: { isLoading: true } })
}

export interface CashRecord {
  id: number | string
  remark?: string
  createTime?: string
  cashmoney?: number | string
  /** A position in the dictionary `h_cash_status`. */
  status: Code
}

export const getCashRecordList = (data: PageQuery) => apiClient.getPage<CashRecord>('customer/api/cash/records', { data })

export interface BankCard { id: number | string, logo?: string, bankname: string, bankcode: string }

export const getBankCards = () => apiClient.get<{ rows?: BankCard[] | null } | null>('customer/api/bank')

export const deleteBankCard = (id: BankCard['id']) => apiClient.delete(apiPath`customer/api/bank/${id}`)

export function getBankTypeList() {
  return apiClient.get<{ id: number, bankname: string }[] | null>('system/api/basics/bankTypeList', { custom: { isLoading: true } })
}

/** What the bank checks before it sends its code. */
export interface CardHolder { realname: string, bankcode: string, phone: string, idcard: string }

interface SigningResponse { subRespDesc?: string, requestNo?: string, authSn?: string, linkId?: string }

/** Opens a signing request at the settlement provider, who sends the first code. */
export function sendBankCardSms(data: CardHolder) {
  return apiClient.post<SigningResponse | null>('customer/api/bank/sendJinqianba', { data, custom: { isLoading: true, parseJson: true } })
}

/** `sendType` "2" sends the code of an open request again, "1" confirms it. */
export function sendBankBindSms(data: { sendType: '1' | '2', authSn?: string, requestNo?: string, bindSms?: string }) {
  return apiClient.post<SigningResponse | null>('customer/api/bank/bindSms', { data })
}

export function bindBankCard(data: CardHolder & { typeid?: number, cardType: string, validCode: string, linkId?: string }) {
  return apiClient.post('customer/api/bank/bindBank', { data })
}
