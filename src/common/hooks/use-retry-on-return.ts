import { onUnmounted, watch } from 'vue'
import { isLost } from '@/common/request'
import { usePageShown } from './use-page-shown'

/** A network that has just come back may be gone again. */
const settlingMs = 1000

/**
 * For what a page loads by itself: after a lost request, `load` runs again as soon as the network or the page comes back.
 *
 * ```ts
 * const retryOnReturn = useRetryOnReturn(load)
 * getBanners().then(show, retryOnReturn)
 * ```
 */
export function useRetryOnReturn(load: () => unknown) {
  const isShown = usePageShown()
  let stopWaiting: (() => void) | undefined
  onUnmounted(() => stopWaiting?.())

  function retry() {
    if (!isShown.value)
      return
    stopWaiting?.()
    load()
  }

  /** Takes the reason of a failure. A refusal is an answer: nothing is asked again. */
  return (reason: unknown) => {
    if (!isLost(reason) || stopWaiting)
      return
    let timer: ReturnType<typeof setTimeout> | undefined
    const onNetworkChange = ({ isConnected }: { isConnected: boolean }) => {
      clearTimeout(timer)
      if (isConnected)
        timer = setTimeout(retry, settlingMs)
    }
    uni.onNetworkStatusChange(onNetworkChange)
    const unwatch = watch(isShown, retry)
    stopWaiting = () => {
      clearTimeout(timer)
      unwatch()
      uni.offNetworkStatusChange(onNetworkChange)
      stopWaiting = undefined
    }
  }
}
