import type { Region, RegionId } from '@/common/api/address'
import { shallowReactive } from 'vue'
import { getProvinces, getRegionsIn } from '@/common/api/address'

/**
 * The lists that a shopper chooses from, each fetched once. A list stands under the region that it belongs to, so an
 * answer that comes late never shows under another one.
 */
export function useRegionLists() {
  const lists = shallowReactive(new Map<string, Region[]>())
  const asked = new Map<string, Promise<Region[]>>()

  function fetchOnce(key: string, ask: () => Promise<{ data?: Region[] }>) {
    let answer = asked.get(key)
    if (!answer) {
      answer = ask().then(({ data }) => {
        lists.set(key, data ?? [])
        return data ?? []
      })
      answer.catch(() => asked.delete(key))
      asked.set(key, answer)
    }
    return answer
  }

  const countryKey = (country = '') => `+${country}`

  return {
    fetchProvinces: (country?: string) => fetchOnce(countryKey(country), () => getProvinces(country)),
    fetchRegionsIn: (id: RegionId) => fetchOnce(String(id), () => getRegionsIn(id)),
    provincesOf: (country?: string) => lists.get(countryKey(country)),
    regionsIn: (id: RegionId) => lists.get(String(id)),
  }
}
