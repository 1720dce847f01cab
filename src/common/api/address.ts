import type { Code } from '@/common/utils/code'
import { apiClient, apiPath } from '@/common/request'

/** Where a shopper wants to have things sent. */
export interface ReceivingAddress {
  id: string | number
  name: string
  phone: string
  /** Calling code of the country. */
  countryArea?: string
  /** The region, from the province down. A region without streets has the town "0". */
  proId?: RegionId
  cityId?: RegionId
  areaId?: RegionId
  townId?: RegionId
  /** The region, in words. */
  nameExt?: string
  /** Street, house and door. */
  address?: string
  /** Home, work or whatever the shopper calls it. */
  labelName?: string
  /** 1: the one that is taken when nobody chooses. */
  isDefaul?: Code
  latitude?: number
  longitude?: number
}

/** What a shopper enters. The server finds out itself what is missing. */
type AddressEntry = Omit<ReceivingAddress, 'id' | 'isDefaul'> & { id?: ReceivingAddress['id'], isDefaul?: number }

export const getCustomerAddresses = () => apiClient.get<ReceivingAddress[]>('customer/api/addr')

export const getAddress = (id: string) => apiClient.get<ReceivingAddress>(apiPath`customer/api/addr/${id}`)

export const addAddress = (address: AddressEntry) => apiClient.post('customer/api/addr', { data: address })

export const updateAddress = (address: AddressEntry) => apiClient.put('customer/api/addr', { data: address })

/** The server's own spelling. */
export const setDefaultAddress = (id: ReceivingAddress['id']) => apiClient.put(apiPath`customer/api/addr/settingDegault/${id}`)

export const deleteAddress = (id: ReceivingAddress['id']) => apiClient.delete(apiPath`customer/api/addr/delete/${id}`)

/** Tells the region from the rest of an address. `location` is latitude and longitude, joined by a comma. */
export function splitAddress(place: { address: string, location: string }) {
  return apiClient.post<{ nameExt: string, village: string }>('customer/api/addr/split', { data: place })
}

export type RegionId = string | number

export interface Region { id: RegionId, name: string }

/** The provinces of a country, which goes by its calling code. */
export function getProvinces(countryCode?: string) {
  return apiClient.get<Region[]>('system/api/address/province', { data: { countryCode }, custom: { auth: false } })
}

/** What a region consists of; nothing when it is the smallest. */
export const getRegionsIn = (id: RegionId) => apiClient.get<Region[]>(apiPath`system/api/address/tree/${id}`, { custom: { auth: false } })
