import type { GoodsItem } from './goods'
import type { GoodsEvaluation } from './reviews'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient, apiPath } from '@/common/request'

export type GoodsTile = Pick<GoodsItem, 'id' | 'coverImg' | 'name' | 'price'>

/** A store around the corner. Lists and its own page each get a part of these fields. */
export interface NearbyStore {
  id: string
  name?: string
  logo?: string
  /** 0 to 5. */
  averageScore?: number
  evaluateCount?: number
  /** The address. */
  licenseAddrText?: string
  /** Metres from the position that the request carried. */
  distance?: number

  /** Names of the accounts that it accepts, joined by commas. */
  payStrategy?: string
  products?: GoodsTile[]
  /** 1: it sells beer cards. */
  authCardBeer?: Code
  /** Beer cards that it may sell today, and those sold. */
  beerCardLimit?: number
  beerBuyCount?: number

  /** Ids of the account pay modes that it accepts, joined by commas. */
  payStrategyId?: string
  evaluateCountPhoto?: number
  licenseImg?: string
  licenseImgTwo?: string
  /** Opening and closing time: "09:30". */
  beginTime?: string
  endingTime?: string
  /** "longitude,latitude" */
  location?: string
  shopkeeperTelephone?: string
  /** Photos, joined by commas. */
  realScenePhoto?: string
  /** HTML that the store wrote. */
  description?: string
  hasCollected?: Code
  /** The poster has `customShareImg` as its background. */
  hasCustomShare?: Code
  customShareImg?: string
}

export type StoreEvaluation = GoodsEvaluation

export interface NearbyStoreFilters {
  /** A store category. */
  industry?: string | number
  keyword?: string
  authCardBeer?: 1
  orderByType?: number
  /** 1 ascending, 2 descending. */
  orderByCollation?: number
  /** Hours of the day: "08". */
  beginTime?: string
  endingTime?: string
}

const guests = { auth: false }

/** The position is sent in the headers of every request. */
export function getNearbyStoreList(data: PageQuery & NearbyStoreFilters) {
  return apiClient.getPage<NearbyStore>('merchant/customer/nearby/list', { data, custom: guests })
}

export function getNearbyStoreDetail(id: string | number) {
  return apiClient.get<NearbyStore>(apiPath`merchant/customer/nearby/detail/${id}`, { custom: guests })
}

/** `hasPhoto` 1: only reviews with pictures. */
export function getStoreEvaluationList(data: PageQuery & { storeId?: string | number, hasPhoto?: 1 }) {
  return apiClient.getPage<StoreEvaluation>('product/customer/nearby/evaluate/list', { data, custom: guests })
}
