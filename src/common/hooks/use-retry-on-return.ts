import { getCurrentScope, onScopeDispose, watch } from 'vue'
import { isLost } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { onceOnline } from '@/common/utils/ask-again'
import { usePageShown } from './use-page-shown'

/**
 * For what a page loads by itself: after a lost request, `load` runs again as soon as the network or the page comes back,
 * unless somebody has tried again meanwhile and `hasFailed` no longer holds. Lists, `useLoad` and `useRecord` do it already.
 *
 * ```ts
 * const retryOnReturn = useRetryOnReturn(() => !banners.value, load)
 * getBanners().then(show, retryOnReturn)
 * ```
 */
export function useRetryOnReturn(hasFailed: () => boolean, load: () => unknown) {
  const isShown = usePageShown()
  let stopWaiting: (() => void) | undefined
  if (getCurrentScope())
    onScopeDispose(() => stopWaiting?.())

  function retry() {
    if (!isShown.value)
      return
    stopWaiting?.()
    if (hasFailed())
      load()
  }

  /** Takes the reason of a failure, which is not toasted: nobody has asked. A refusal is an answer, and nothing is asked again. */
  return (reason: unknown) => {
    skipToast(reason)
    if (!isLost(reason) || stopWaiting)
      return
    const stopListening = onceOnline(retry)
    const unwatch = watch(isShown, retry)
    stopWaiting = () => {
      stopListening()
      unwatch()
      stopWaiting = undefined
    }
  }
}
