import { onHide, onShow, onUnload } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { topPage } from '@/common/navigation/top-page'
import { ownPage } from './own-page'

/** Whether the page of the component that asks is the one on screen. */
export function usePageShown() {
  const isShown = ref(false)
  onShow(() => void (isShown.value = true))
  onHide(() => void (isShown.value = false))
  onUnload(() => void (isShown.value = false))
  // The runtime calls a component's onShow at once, even when its page is covered
  if (ownPage() !== topPage())
    isShown.value = false
  return isShown
}
