import { provide, ref } from 'vue'
import { getStoreHomePage } from '@/common/api/layout'
import { AppLayoutPageContextKey, useLayoutPage, useTabPageLifecycle } from '@/common/decoration'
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

  async function load() {
    loading.value = true
    try {
      const { data } = await getStoreHomePage(storeId)
      page.setPageOption(data)
      failed.value = false
    }
    catch (reason) {
      failed.value = !page.componentsList.length && (isLost(reason) || reason instanceof Error)
    }
    loading.value = false
    endRefresh()
  }

  provide(AppLayoutPageContextKey, { contextId: 'store', layoutPageId: 'home' })
  lifecycle.onShow(() => void (sharedNow.value = page.mpShare.value))
  lifecycle.onPullDownRefresh(load)
  lifecycle.onReachBottom(() => uni.$emit('onStorePageReachBottom'))
  load()

  return { ...page, storeId, loading, failed, load }
}
