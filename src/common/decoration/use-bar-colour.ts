import { watchEffect } from 'vue'
import { usePageShown } from '@/common/hooks/use-page-shown'

/** Keeps the colours of the navigation bar of the page that calls it. */
export function useBarColour(colours: () => { backgroundColor: string, frontColor: string } | undefined) {
  const isShown = usePageShown()
  watchEffect(() => {
    const wanted = colours()
    if (isShown.value && wanted)
      uni.setNavigationBarColor({ ...wanted, fail: () => {} })
  })
}
