import type { ApiResponse } from '@/common/request'
import { provide, ref } from 'vue'
import { getStoreHomePage } from '@/common/api/layout'
import { AppLayoutPageContextKey, useLayoutPage, useTabPageLifecycle } from '@/common/decoration'
import { $t } from '@/common/messages'
import { isLost } from '@/common/request'
import { mpShare as sharedNow } from '@/common/share'
import { stored } from '@/common/storage'

/** The home page of the one store that the app serves. */
export function useStoreHome(key: string, endRefresh: () => void) {
  const storeId = stored.storeId.get() ?? ''
  const page = useLayoutPage()
  const lifecycle = useTabPageLifecycle(key)
  const loading = ref(false)
  const failed = ref(false)
  /** The server knows no such store, in its own words. */
  const refusal = ref('')

  async function load() {
    loading.value = true
    try {
      const { data } = await getStoreHomePage(storeId)
      page.setPageOption(data)
      failed.value = false
      refusal.value = data ? '' : $t('app.noStore')
    }
    catch (reason) {
      const isBlank = !page.componentsList.length
      failed.value = isBlank && (isLost(reason) || reason instanceof Error)
      refusal.value = isBlank && !failed.value ? (reason as ApiResponse).msg || $t('app.noStore') : ''
    }
    loading.value = false
    endRefresh()
  }

  provide(AppLayoutPageContextKey, { contextId: 'store', layoutPageId: 'home' })
  lifecycle.onShow(() => void (sharedNow.value = page.mpShare.value))
  lifecycle.onPullDownRefresh(load)
  lifecycle.onReachBottom(() => uni.$emit('onStorePageReachBottom'))
  load()

  return { ...page, storeId, loading, failed, refusal, load }
}
