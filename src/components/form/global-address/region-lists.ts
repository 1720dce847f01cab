import type { Region, RegionId } from '@/common/api/address'
import { getProvinces, getRegionsIn } from '@/common/api/address'
import { useListCache } from '@/common/hooks/use-list-cache'

/** Whose regions are offered, and how many levels of them. */
export interface RegionSource {
  depth: number
  provinces: (country?: string) => Promise<{ data?: Region[] }>
  regionsIn: (id: RegionId) => Promise<{ data?: Region[] }>
}

/** Province, city, district, street. */
export const shopRegions: RegionSource = { depth: 4, provinces: getProvinces, regionsIn: getRegionsIn }

/** The lists that a shopper chooses from. */
export function useRegionLists(source: RegionSource) {
  const { fetchOnce, listOf } = useListCache<Region>()
  const countryKey = (country = '') => `+${country}`

  return {
    fetchProvinces: (country?: string) => fetchOnce(countryKey(country), () => source.provinces(country)),
    fetchRegionsIn: (id: RegionId) => fetchOnce(String(id), () => source.regionsIn(id)),
    provincesOf: (country?: string) => listOf(countryKey(country)),
    regionsIn: (id: RegionId) => listOf(String(id)),
  }
}
