import { onHide, onShow, onUnload } from '@dcloudio/uni-app'
import { ref } from 'vue'

/** Whether the page of the component that asks is the one on screen. */
export function usePageShown() {
  const isShown = ref(false)
  onShow(() => void (isShown.value = true))
  onHide(() => void (isShown.value = false))
  onUnload(() => void (isShown.value = false))
  return isShown
}
