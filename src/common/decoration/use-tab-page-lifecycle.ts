import type { TabPageEvent, TabPageHandlers } from './tab-page-events'
import { onShow as onPageShow } from '@dcloudio/uni-app'
import { onMounted, onUnmounted } from 'vue'
import { tabPageEventRegistry } from './tab-page-events'

/** For the body of a tab: registers what it does when its page is shown, hidden, pulled down, scrolled to the end … */
export function useTabPageLifecycle(key: string) {
  const handlers: TabPageHandlers = { key }
  const isOwn = () => tabPageEventRegistry.emits.get(key) === handlers

  const register = (event: TabPageEvent) => (handler: () => void) => {
    handlers[event] = handler
    tabPageEventRegistry.on(handlers)
  }

  let wasShownBefore = false
  onPageShow(() => {
    if (Object.keys(handlers).length === 1) {
      wasShownBefore = true
    }
    else if (!isOwn()) { // a tab that was opened twice leaves the key to the lower one when it closes
      tabPageEventRegistry.on(handlers)
      handlers.onShow?.()
    }
  })
  // A browser shows the page before its body exists
  onMounted(() => void (wasShownBefore && handlers.onShow?.()))
  onUnmounted(() => {
    if (isOwn())
      tabPageEventRegistry.off(key)
  })

  return {
    onShow: register('onShow'),
    onHide: register('onHide'),
    onUnload: register('onUnload'),
    onReachBottom: register('onReachBottom'),
    onPullDownRefresh: register('onPullDownRefresh'),
    onPageScroll: register('onPageScroll'),
  }
}
