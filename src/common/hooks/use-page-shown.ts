import { onHide, onShow, onUnload } from '@dcloudio/uni-app'
import { getCurrentInstance, ref } from 'vue'
import { topPage } from '@/common/navigation/top-page'

/** Whether the component that is being set up stands on the top page. */
function isOnTopPage() {
  const pageInstance = topPage()?.$vm?.$
  let instance = getCurrentInstance()
  while (instance && instance !== pageInstance)
    instance = instance.parent
  return !!instance
}

/** Whether the page of the component that asks is the one on screen. */
export function usePageShown() {
  const isShown = ref(false)
  onShow(() => void (isShown.value = true))
  onHide(() => void (isShown.value = false))
  onUnload(() => void (isShown.value = false))
  // The runtime calls a component's onShow at once, even when its page is covered
  isShown.value &&= isOnTopPage()
  return isShown
}
