import type { RegionId } from './address'
import type { JinqianbaJoinForm, StoreJoinForm } from './store-join-forms'
import type { Code } from '@/common/utils/code'
import { apiClient } from '@/common/request'

/** Where an application stands. With any other state there is none yet. */
export const joinStates = { inReview: 1, approved: 2, rejected: 3 } as const

export interface StoreJoinState {
  /** See `joinStates`. */
  state?: Code
  rejectRemark?: string
}

export const getStoreJoinState = () => apiClient.get<StoreJoinState | null>('merchant/customer/store/register/state')

export const getStoreAgreement = () => apiClient.get<{ content?: string, remark?: string }>('system/api/basics/store', { custom: { auth: false } })

export const getLicenseTypeList = () => apiClient.get<{ id: string | number, name: string }[]>('merchant/store/license/type/list')

/** Refuses a phone number that cannot become a shopkeeper's. */
export const checkStoreByPhone = (phone: string) => apiClient.get('customer/api/store/check', { data: { phone } })

/** What both kinds of application say beside their forms. */
export interface JoinBasics {
  /** "1" online store, "2" physical store. */
  type: string
  countryId?: number | string
  /** Id of a category. */
  industry: number | string
}

const masked = { isLoading: true }

/** Here `letRatio` is a fraction with four decimals. */
export function submitStoreJoin(data: Omit<StoreJoinForm, 'letRatio'> & JoinBasics & { letRatio: string }) {
  return apiClient.post('merchant/customer/store/register/submit', { data, custom: masked })
}

// The settlement provider, which keeps its own lists of regions, trades and banks

interface ProviderRegion { code: RegionId, name: string }

/** Provinces, or what lies in the region `pcode`, down to the districts. */
export const getRegionList = (data?: { pcode: RegionId }) => apiClient.get<ProviderRegion[]>('merchant/store/jinqianba/regions', { data })

/** The provinces and cities by which bank branches are listed. */
export const getProvinceCityList = (data?: { pcode: RegionId }) => apiClient.get<ProviderRegion[]>('merchant/store/jinqianba/bankRegions', { data })

/** "OK" when the name is free. */
export const verifyMerchantShortName = (mchShortName: string) =>
  apiClient.get<string>('merchant/store/jinqianba/verifyMch', { data: { mchShortName }, custom: masked })

/** A merchant category. */
export interface MccEntry { id: number, code: string, name: string }

/** The first level has attribute 1 and the parent 0. */
export const getMccList = (data: { attribute: 1 | 2, pid: number }) => apiClient.get<MccEntry[]>('merchant/store/jinqianba/mcc', { data })

export interface JinqianbaBank { id: number | string, code: string, name: string }

export const getJinqianbaBankList = (data?: { bankName?: string }) =>
  apiClient.get<{ records?: JinqianbaBank[] } | null>('merchant/store/jinqianba/banks', { data })

export interface JinqianbaBranchBank { id: number | string, bankNo: string, bankName: string }

export interface BranchQuery { bankCode?: string, cityName?: string, cityCode?: RegionId }

export function getJinqianbaBranchBankList(data: BranchQuery & { bankBranch?: string }) {
  return apiClient.get<{ records?: JinqianbaBranchBank[] } | null>('merchant/store/jinqianba/branches', { data })
}

/** Who the merchant is in law, and where. A city without districts has no area. */
interface MerchantBasics {
  /** "1" a person, "2" an individual business, "3" an enterprise. */
  merchantType: string
  provinceCode: RegionId
  cityCode: RegionId
  areaCode?: RegionId
  province: string
  city: string
  area?: string
}

export function submitStoreJoinJinqianba(data: JinqianbaJoinForm & JoinBasics & MerchantBasics) {
  return apiClient.post('merchant/customer/store/register/submitJinqianba', { data, custom: masked })
}
