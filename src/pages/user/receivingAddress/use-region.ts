import type { RegionId } from '@/common/api/address'
import type { CountryArea } from '@/common/api/user'
import { computed, reactive, ref } from 'vue'
import { splitAddress } from '@/common/api/address'
import { getPhonePrefixList } from '@/common/api/user'
import { tellFailure } from '@/common/hooks/use-submit'
import { useUserStore } from '@/common/stores'
import { firstCountry } from './address-rules'

/** A place of the map, as the page that picks one hands it back. */
export interface PickedPlace {
  vicinity: string
  latitudes: number
  longitudes: number
}

interface Region {
  ids: RegionId[]
  text: string
  /** Calling code of the country that it lies in. */
  country: string
  /** Where it is, when it was picked on a map. */
  point?: { latitude: number, longitude: number }
}

/** The country and the region of an address. */
export function useRegion() {
  const countries = ref<CountryArea[]>([])
  const country = ref('')
  const region = reactive<Region>({ ids: [], text: '', country: '' })

  /** Until the country is known there are no regions to choose from. A shop that lists none has its own. */
  const isCountryKnown = ref(false)

  async function loadCountries(ofAddress?: string) {
    try {
      const { data } = await getPhonePrefixList()
      countries.value = data ?? []
    }
    catch {}
    region.country = country.value = firstCountry(countries.value, ofAddress, useUserStore().userInfo.countryArea)
    isCountryKnown.value = true
  }

  /** After a change of the country the region's words stay on screen, but count for nothing. */
  const isHere = computed(() => region.country === country.value)
  const regionIds = computed({
    get: () => isHere.value ? region.ids : [],
    set: ids => Object.assign(region, { ids, country: country.value, point: undefined }),
  })

  const isSplitting = ref(false)

  /** Takes over a picked place, and resolves with its street and house. */
  async function takePlace({ vicinity, latitudes, longitudes }: PickedPlace) {
    isSplitting.value = true
    try {
      const { data } = await splitAddress({ address: vicinity, location: `${latitudes},${longitudes}` })
      Object.assign(region, { ids: [], text: data.nameExt, country: country.value, point: { latitude: latitudes, longitude: longitudes } })
      return data.village
    }
    catch (reason) {
      tellFailure(reason)
    }
    finally {
      isSplitting.value = false
    }
  }

  return {
    countries,
    country,
    isCountryKnown,
    region,
    regionIds,
    isHere,
    isSplitting,
    loadCountries,
    takePlace,
    clearRegion: () => Object.assign(region, { ids: [], text: '', point: undefined }),
  }
}
