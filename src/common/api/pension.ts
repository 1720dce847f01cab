import type { RegionId } from './address'
import { apiClient } from '@/common/request'

/** Whose the pension is, and where it belongs. A user has one at most. */
export interface PensionPlace {
  id?: number | string
  userName: string
  /** 0 male, 1 female; empty until it is chosen. */
  userSex: number | string
  identityCard: string
  userPhone: string
  proId?: RegionId
  cityId?: RegionId
  areaId?: RegionId
  /** 0 where the region has no fourth level. */
  townId?: RegionId
  /** The region's names. */
  nameExt: string
  address: string
  longitude?: number | string
  latitude?: number | string
}

export const getPensionPlace = () => apiClient.get<PensionPlace | null>('customer/oldagepension/place')

export const addPensionPlace = (data: PensionPlace) => apiClient.post('customer/oldagepension/place/add', { data })

export const updatePensionPlace = (data: PensionPlace) => apiClient.post('customer/oldagepension/place/update', { data })

export interface PensionAccessAccount { id: number | string, logo?: string, name: string }

/** The accounts that pension money can be moved into. */
export const getPensionCategories = () => apiClient.getPage<PensionAccessAccount>('customer/oldagepension/strategy/access/list')

export const getPensionArticle = () => apiClient.get<{ title?: string, content?: string }[] | null>('system/basics/pension/info')
