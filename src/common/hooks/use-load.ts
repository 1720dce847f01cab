import type { Ref, WatchSource } from 'vue'
import { onShow } from '@dcloudio/uni-app'
import { computed, ref, shallowRef, watch } from 'vue'
import { skipToast } from '@/common/request/interceptors'
import { failureText } from '@/common/utils/failure-text'
import { latestOnly } from '@/common/utils/latest-only'
import { retryAfterLogin } from './retry-after-login'
import { useRetryOnReturn } from './use-retry-on-return'

/** "missing": the server has responded, with nothing. */
export type LoadState = 'loading' | 'ready' | 'failed' | 'missing'

/** The state of a load: the `page` of `useLoad`. */
export interface Loading { state: LoadState, failure: string, onRetry: () => unknown }

interface LoadOptions {
  /** When it loads by itself: at once (the default), whenever the page is shown, or never. */
  when?: 'now' | 'shown' | 'asked'
  /** What the request depends on. When it changes, the former result goes and the new one is requested. */
  dependsOn?: WatchSource | WatchSource[]
}

/**
 * Loads one thing, and tracks its state. Only the latest response counts, and a reload that fails leaves what is
 * on screen. `const { data, page } = useLoad(getRules)`, then `<app-page v-bind="page">` or `<load-state v-bind="page">`.
 */
export function useLoad<Data>(ask: () => Promise<Data | null | undefined>, { when = 'now', dependsOn }: LoadOptions = {}) {
  const data: Ref<Data | undefined> = shallowRef()
  const isLoading = ref(false)
  const hasResponse = ref(false)
  /** Why the latest request failed; empty when it did not. */
  const failure = ref('')
  const nextRequest = latestOnly()

  const state = computed<LoadState>(() =>
    data.value !== undefined ? 'ready' : isLoading.value ? 'loading' : failure.value ? 'failed' : hasResponse.value ? 'missing' : 'loading')

  const retryOnReturn = useRetryOnReturn(() => state.value === 'failed', load)
  retryAfterLogin(() => !!failure.value, load)

  async function load() {
    const isLatest = nextRequest()
    isLoading.value = true
    try {
      const result = await ask()
      if (!isLatest())
        return
      data.value = result ?? undefined
      hasResponse.value = true
      failure.value = ''
    }
    catch (reason) {
      if (reason instanceof Error)
        console.error(reason)
      if (!isLatest())
        return skipToast(reason)
      if (data.value === undefined)
        retryOnReturn(reason)
      failure.value = failureText(reason)
    }
    isLoading.value = false
  }

  if (when === 'now')
    load()
  else if (when === 'shown')
    onShow(() => void load())
  if (dependsOn) {
    watch(dependsOn, () => {
      data.value = undefined
      load()
    })
  }

  return { data, state, failure, isLoading, load, page: computed(() => ({ state: state.value, failure: failure.value, onRetry: load })) }
}

/** `useLoad` for an operation whose payload stands in `data`: `const { record: article, page } = useRecord(() => getArticle(id))`. */
export function useRecord<Item>(ask: () => Promise<{ data?: Item | null }>, options?: LoadOptions) {
  const { data: record, ...loading } = useLoad(async () => (await ask()).data, options)
  return { record, ...loading }
}
