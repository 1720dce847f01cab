import type { NearbyStoreFilters } from '@/common/api/nearby'
import { onShow } from '@dcloudio/uni-app'
import { watch } from 'vue'
import { getNearbyStoreList } from '@/common/api/nearby'
import { usePagingList } from '@/common/hooks/paging'
import { useUserLocation } from '@/common/utils/map'
import { useNearbyFilter } from './use-nearby-filter'

/**
 * The stores around the user: a paged list that follows its filters and the user's place.
 *
 * ```vue
 * <NearbyHeader :city="city" />
 * <NearbyFilterBar :filter="filter" />
 * <PagedList v-slot="{ row }" :paging="stores" empty-text="nearby.empty"><NearbyStoreItem :info="row" /></PagedList>
 * ```
 */
export function useNearbyStores({ categoryId, params }: { categoryId?: string | number, params?: () => NearbyStoreFilters } = {}) {
  const filter = useNearbyFilter(categoryId)
  const { latitude, longitude, addressText: city, getUserLocation } = useUserLocation()
  const place = () => `${latitude.value},${longitude.value}`

  let isLocated = false
  const located = getUserLocation().then(() => isLocated = true)

  const stores = usePagingList({
    // Distances are taken from the stored place, so there has to be one first
    api: (query: Parameters<typeof getNearbyStoreList>[0]) => located.then(() => getNearbyStoreList(query)),
    option: { params: () => ({ ...filter.params, ...params?.() }) },
  })

  function startOver() {
    uni.pageScrollTo({ scrollTop: 0, duration: 0 })
    return stores.handleReset()
  }
  watch(() => filter.params, startOver)

  onShow(async () => {
    if (!isLocated)
      return
    if (filter.categoriesState === 'failed')
      filter.loadCategories()
    const before = place()
    await getUserLocation()
    await (place() === before ? stores.handleUpdate() : startOver())
  })

  return { stores, filter, city, startOver }
}
