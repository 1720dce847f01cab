import { onHide, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'

/** For a page whose user goes elsewhere, and is expected back. */
export function useReturn() {
  const isAway = ref(false)
  let isShown = true
  let hasLeft = false
  let resume = () => {}

  function comeBack() {
    isAway.value = false
    resume()
  }

  /** Resolves when the page is shown again, or at the next `comeBack`. */
  function userIsBack() {
    isAway.value = true
    hasLeft = false
    return new Promise<void>(resolve => resume = resolve)
  }

  onHide(() => {
    isShown = false
    hasLeft = true
  })
  onShow(() => {
    isShown = true
    comeBack()
  })

  return {
    isAway,
    isShown: () => isShown,
    userIsBack,
    comeBack,
    /** Some windows open beside the app: then it is never left, and nobody comes back. */
    comeBackUnlessLeft: (timeMs: number) => void setTimeout(() => hasLeft || comeBack(), timeMs),
  }
}
