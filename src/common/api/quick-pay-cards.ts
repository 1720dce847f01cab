import { apiClient, jsonHeader } from '@/common/request'

/** A bank card that the shopper has bound for quick payments. */
export interface QuickPayCard {
  bindCardId: string
  /** "C" is a credit card. */
  cDFlag: string
  /** As it may be shown. */
  bankCardNo: string
  /** "SUCCESS" once it is bound. */
  status: string
}

export interface CardApplication {
  identitytype: '00'
  identityno: string
  bankcardno: string
  username: string
  mobile: string
  cdflag: string
  payId: string
  /** Credit cards only, as is `cvv2`. */
  validDate?: string
  cvv2?: string
}

interface Binding { status: string, desc: string, bindCardId: string }

export const getQuickPayCards = () => apiClient.get<{ cardInfoList?: QuickPayCard[] }>('system/api/bank/quick/list')

export const unbindQuickPayCard = (bindCardId: string) =>
  apiClient.get('system/api/bank/quick/unbind', { data: { bindCardId }, custom: { isLoading: true } })

/** Has the bank send a code for a new card. */
export const applyQuickPayCard = (card: CardApplication) => apiClient.post<Binding>('system/api/bank/quick/applyfor', { data: card, header: jsonHeader })

export const confirmQuickPayCard = (query: { bindCardId: string, smsCode: string }) =>
  apiClient.get<Binding>('system/api/bank/quick/confirm', { data: query })
