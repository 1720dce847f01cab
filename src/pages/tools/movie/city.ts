import type { MovieCity } from '@/common/api/movies'
import { onShow } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { getMovieCityByLocation } from '@/common/api/movies'
import { useLoad } from '@/common/hooks/use-load'
import { $goTo } from '@/common/navigation'
import { deviceItem, stored } from '@/common/storage'
import { useCachedLocation } from '@/common/utils/map'

export const storedCity = deviceItem<MovieCity>('userMovieGeolocation')

/** How the lists of films name a city, and how those of cinemas do. */
export const filmQueryOf = (city?: MovieCity) => ({ ci: city?.cityId, longitude: city?.longitude, latitude: city?.latitude })
export const cinemaQueryOf = (city?: MovieCity) => ({ ci: city?.cityId, lng: city?.longitude, lat: city?.latitude })

/** The city that the user is in, and all others. Nothing when the server names none. */
export async function locateCity(force: boolean) {
  const { longitude, latitude } = await useCachedLocation().getLocation(force)
  const { data } = await getMovieCityByLocation({ longitude, latitude })
  if (!data?.current)
    return
  const { cityName, cityPinyin, cityId } = data.current
  return { current: { cityName, cityPinyin, cityId, longitude, latitude }, groups: data.option ?? [] }
}

/** The city that was chosen, or else the one that the user is in. */
export async function currentCity() {
  const known = storedCity.get() ?? (await locateCity(true))?.current
  if (known && !storedCity.get()) // one that was chosen meanwhile stays
    storedCity.set(known)
  return storedCity.get()
}

/** The city of all movie pages: where the user was at the first visit, until another is chosen. */
export function useMovieCity(onChange: (city: MovieCity) => void) {
  const city = shallowRef(storedCity.get())

  function change(next: MovieCity) {
    storedCity.set(next)
    city.value = next
    onChange(next)
  }

  const { page: locating, isLoading, load: locate } = useLoad(async () => {
    const found = await currentCity()
    if (found && !city.value)
      change(found)
  }, { when: 'asked' })

  onShow(() => {
    if (!city.value && !isLoading.value)
      locate()
  })

  function choose() {
    $goTo('/pages/tools/movie/nearbyCity', {}, {
      SelectBandAggregationCity(chosen: MovieCity) {
        const here = stored.userGeolocation.get()
        change({ ...chosen, latitude: chosen.latitude ?? here?.latitude, longitude: chosen.longitude ?? here?.longitude })
      },
    })
  }

  return { city, locating, choose }
}
