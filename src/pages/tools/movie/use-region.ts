import type { MovieId, MovieRegion } from '@/common/api/movies'
import { reactive, ref } from 'vue'
import { getMovieRegions } from '@/common/api/movies'
import { deviceItem } from '@/common/storage'
import { latestOnly } from '@/common/utils/latest-only'

const lastName = deviceItem<string>('movieRegionName')

/** The district that a list of cinemas is narrowed to. The last choice holds for all movie pages. */
export function useRegion() {
  /** Empty for the whole city. */
  const name = ref('')
  const regions = ref<MovieRegion[]>([])
  /** Where the picker stands. */
  const index = ref(0)
  const nextRequest = latestOnly()

  /** The name is set at once, so that the page loads its list a single time; the city's regions follow. */
  async function init(cityId: MovieId | undefined, reset = false) {
    name.value = reset ? '' : lastName.get() ?? ''
    if (reset) {
      index.value = 0
      regions.value = []
    }
    if (cityId === undefined)
      return
    const isLatest = nextRequest()
    const response = await getMovieRegions(cityId).catch(() => undefined)
    if (response && isLatest())
      regions.value = response.data ?? []
  }

  function take(regionName = '') {
    name.value = regionName
    lastName.set(regionName)
  }

  return reactive({
    name,
    regions,
    index,
    init,
    moveTo: (place: number) => void (index.value = place),
    confirm: () => take(regions.value[index.value]?.regionName),
    clear: () => take(),
  })
}

export type Region = ReturnType<typeof useRegion>
