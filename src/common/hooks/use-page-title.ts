import { onHide, onShow, onUnload } from '@dcloudio/uni-app'
import { ref, watchEffect } from 'vue'

/** Keeps the title of the page that calls it, and of no other: the text may arrive while another page is on top. */
export function usePageTitle(title: () => string | undefined) {
  const isShown = ref(false)
  onShow(() => void (isShown.value = true))
  onHide(() => void (isShown.value = false))
  onUnload(() => void (isShown.value = false))
  watchEffect(() => {
    const text = title()
    if (isShown.value && text !== undefined)
      uni.setNavigationBarTitle({ title: text, fail: () => {} })
  })
}
