import { onHide, onShow } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'

/** What a page does when the shopper comes back to it from elsewhere: one thing, the newest. */
export function useReturn() {
  const waiting = shallowRef<() => void>()
  let hasLeft = false

  function onReturn(go?: () => void) {
    waiting.value = go
    hasLeft = false
  }

  function comeBack() {
    const go = waiting.value
    waiting.value = undefined
    go?.()
  }

  onHide(() => void (hasLeft = true))
  onShow(comeBack)

  return {
    waiting,
    onReturn,
    comeBack,
    /** Some windows open beside the app: then it is never left, and nobody comes back. */
    comeBackUnlessLeft: (time: number) => setTimeout(() => hasLeft || comeBack(), time),
  }
}
