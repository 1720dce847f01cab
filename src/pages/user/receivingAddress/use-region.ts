import type { RegionId } from '@/common/api/address'
import { computed, reactive, ref, watch } from 'vue'
import { splitAddress } from '@/common/api/address'
import { getPhonePrefixList } from '@/common/api/user'
import { useRecord } from '@/common/hooks/use-load'
import { tellFailure } from '@/common/hooks/use-submit'
import { useUserStore } from '@/common/stores'
import { recordsOf } from '@/common/utils/records'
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

/** The country and the region of an address. Some countries have no regions to choose from. */
export function useRegion(hasRegions: () => boolean) {
  /** To choose from. A failure leaves none: the field asks again when it is opened. */
  const { record, load: loadCountries } = useRecord(getPhonePrefixList, { when: 'asked' })
  const countries = computed(() => recordsOf(record.value))
  const country = ref('')
  const region = reactive<Region>({ ids: [], text: '', country: '' })

  /** Until the country is known there are no regions to choose from. A shop that lists none has its own. */
  const isCountryKnown = ref(false)

  const beginWith = (callingCode: string) => region.country = country.value = callingCode

  // Even if they come late
  watch(countries, list => country.value || beginWith(firstCountry(list, useUserStore().userInfo.countryArea)), { flush: 'sync' })

  /** Resolves when the country is known. An address stays in its own, even if the list never arrives. */
  async function loadCountry(ofAddress?: string) {
    if (ofAddress) {
      beginWith(ofAddress)
      isCountryKnown.value = true
    }
    await loadCountries()
    isCountryKnown.value = true
  }

  /** After a change of the country the region's words stay on screen, but count for nothing. */
  const isHere = computed(() => region.country === country.value)
  const regionIds = computed({
    get: () => isHere.value ? region.ids : [],
    set: ids => Object.assign(region, { ids, country: country.value, point: undefined }),
  })

  /** The region in words. An address in a country without regions has the country's name there. */
  const regionText = computed(() => {
    if (isHere.value && region.text)
      return region.text
    return hasRegions() ? '' : countries.value.find(({ countryArea }) => String(countryArea) === country.value)?.countryName ?? ''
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
    regionText,
    isSplitting,
    loadCountries,
    loadCountry,
    takePlace,
    clearRegion: () => Object.assign(region, { ids: [], text: '', point: undefined }),
  }
}
