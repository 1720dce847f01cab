import type { GoodsItem } from './goods'
import type { PageQuery } from '@/common/request'
import type { Code } from '@/common/utils/code'
import { apiClient } from '@/common/request'

export interface StoreInfo {
  id: string
  name: string
  logo: string
  /** 1 sells in the mall, 2 is a place around the corner. */
  type: Code
  hasOwn?: Code
  description?: string
  customShareImg?: string
  productCount?: number
  collectedCount?: number
  hasCollected?: Code
  /** A web URL, or else a phone number; empty when there is neither. */
  customerServiceUrl?: string
}

export interface FoundStore {
  id: string
  logo: string
  name: string
  storeDescription: string
  products: Pick<GoodsItem, 'id' | 'name' | 'coverImg' | 'price'>[]
}

/** A store's own shelf, in place of the mall's categories. */
export interface StoreGrouping { id: string | number, name: string, icon?: string }

const guests = { auth: false }

export function getStoreInfo(data: { id: string | number }) {
  return apiClient.get<StoreInfo>('customer/api/store/info', { data, custom: guests })
}

export function searchStoreList(data: PageQuery & { keyword?: string }) {
  return apiClient.getPage<FoundStore>('customer/api/store/search', { data, custom: guests })
}

/** Stores that can hand out what was ordered, by name. */
export function searchPickupStoreList(data: PageQuery & { name?: string }) {
  return apiClient.getPage<Pick<StoreInfo, 'id' | 'name'>>('customer/api/store/pickup/list', { data })
}

/** The first level, or the shelves below `pid`. */
export function getStoreGroupings(data: { storeId: string | number, pid?: string | number }) {
  return apiClient.get<StoreGrouping[]>('customer/api/store/groupings', { data, custom: guests })
}

/** Where the chat with a store goes on. */
export interface ChatLink { chatlinkid: string, chat: { bizid: string, name?: string } }

/** A guest is shown the login page. */
export function getStoreChatLink(data: { userThirdId: string | number }) {
  return apiClient.get<ChatLink>('customer/api/store/chat', { data, custom: { goLogin: true, isLoading: true } })
}
