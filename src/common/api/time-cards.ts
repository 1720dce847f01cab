import type { PayFields, PayResponse } from './pay'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { apiClient } from '@/common/request'

type Id = string | number

/** What a card promises, on offer and once bought. */
export interface TimeCardTerms {
  id: Id
  headline?: string
  /** The number of uses. */
  exchangeSize?: number
  /** 1: valid without end; otherwise until `effectiveTime`. */
  isEffective?: Code
  effectiveTime?: string
  /** 1: at most `limitNumber` uses in every `limitDays` days. */
  isRf?: Code
  limitDays?: number
  limitNumber?: number
  background?: string
  backgroundUrl?: string
}

export interface TimeCardOffer extends TimeCardTerms {
  price?: Amount
  /** "3": the picture; "2": `background` holds rgba components; otherwise it is a colour. */
  colorType?: Code
}

/** A card that the user holds. */
export interface TimeCard extends TimeCardTerms {
  /** The offer that it was bought from. */
  cardId: Id
  payMoney?: Amount
  /** Uses left. */
  residueSize?: number
  /** See `timeCardStates`. */
  status?: Code
  storeLogo?: string
  storeName?: string
}

/** One specification of a service that a card pays for. */
export interface TimeCardService { id: Id, skuCoverImg?: string, productName?: string, skuSpec?: string, stock: number }

export const getTimeCardOffers = (data: { storeId: Id }) => apiClient.get<TimeCardOffer[]>('merchant/customer/seqcard/list', { data, custom: { auth: false } })

export const buyTimeCard = (data: PayFields & { cardId: Id }): Promise<PayResponse> => apiClient.post('customer/api/order/card/buy', { data })

/** With `skuId`: the cards that can pay for this service. */
export const getTimeCardList = (data: PageQuery & { status: number, skuId?: Id }) =>
  apiClient.getPage<TimeCard>('merchant/customer/seqcard/mine', { data })

export const getTimeCardServices = (data: { carId?: Id }) =>
  apiClient.get<TimeCardService[]>('merchant/customer/seqcard/carId', { data, custom: { isLoading: true } })
