import type { TabbarItem } from '@/common/stores/tabbar'
import { computed, provide } from 'vue'
import { AppLayoutPageContextKey, useLayoutPageLoader, useTabPageLifecycle } from '@/common/decoration'
import { mpShare as sharedNow } from '@/common/share'
import { isWebUrl } from '@/common/utils/web-url'

/** A tab of the shop's own: a server-described page, or a site. `key` is its position in the tab bar. */
export function useLayoutTab(key: string, item: TabbarItem, endRefresh: () => void) {
  const { pageId, isOther, linkUrl } = item.link
  const page = useLayoutPageLoader()
  const lifecycle = useTabPageLifecycle(key)

  provide(AppLayoutPageContextKey, { contextId: 'layout', layoutPageId: pageId ? String(pageId) : key })
  lifecycle.onShow(() => void (sharedNow.value = page.mpShare.value))
  lifecycle.onPullDownRefresh(endRefresh)
  lifecycle.onReachBottom(() => uni.$emit('onLayoutPageReachBottom'))

  const load = () => pageId && page.init(pageId)
  load()

  return { ...page, load, webViewSrc: computed(() => !pageId && isOther && linkUrl && isWebUrl(linkUrl) ? linkUrl : '') }
}
