import type { LayoutPage } from '@/common/api/layout'
import type { ApiResponse } from '@/common/request'
import type { ShareRecord } from '@/common/share'
import { reactive, ref } from 'vue'
import { useLayoutPage } from '@/common/decoration'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { $t } from '@/common/messages'
import { isLost } from '@/common/request'
import { latestOnly } from '@/common/utils/latest-only'

interface StorePageOptions {
  /** The store, unless the page is to name it. */
  storeId?: string
  /** The query of a link that shares the page. */
  appParams?: ShareRecord['appParams']
  /** See `useLayoutPage`. */
  plain?: boolean
}

/** A page that a merchant arranged, for `<StoreLayout>`. It loads at once; a reload that fails leaves what is on screen. */
export function useStorePage(ask: () => Promise<{ data?: LayoutPage | null }>, { storeId: given, appParams, plain }: StorePageOptions) {
  const layout = useLayoutPage(undefined, { plain })
  const storeId = ref(given ?? '')
  const loading = ref(false)
  const failed = ref(false)
  /** The server knows no such page, in its own words. */
  const refusal = ref('')
  const nextRequest = latestOnly()
  const retryOnReturn = useRetryOnReturn(() => failed.value, load)

  async function load() {
    const isLatest = nextRequest()
    loading.value = true
    try {
      const { data } = await ask()
      if (!isLatest())
        return
      storeId.value = given ?? String(data?.storeId ?? '')
      layout.setPageOption(data ?? undefined)
      failed.value = false
      refusal.value = data ? '' : $t('app.noStore')
    }
    catch (reason) {
      if (!isLatest())
        return
      const isBlank = !layout.componentsList.length
      failed.value = isBlank && (isLost(reason) || reason instanceof Error)
      refusal.value = isBlank && !failed.value ? (reason as ApiResponse).msg || $t('app.noStore') : ''
      if (isBlank)
        retryOnReturn(reason)
    }
    loading.value = false
  }

  load()
  return reactive({ ...layout, storeId, appParams, loading, failed, refusal, load, reachBottom: () => uni.$emit('onStorePageReachBottom') })
}

export type StorePage = ReturnType<typeof useStorePage>
