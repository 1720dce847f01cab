import { onUnmounted } from 'vue'
import { useLayoutPageContext } from './context'

interface PopupCall { key?: string, pageId?: string }

const event = 'layoutPagePopupShow'

/** A welcome can be due before its pop-up has been drawn. It waits for it. */
let waiting: PopupCall[] = []

/** Opens the pop-up with this key on this page. */
export const showPagePopup = (call: PopupCall) => uni.$emit(event, call)

/** The same for a pop-up that may still be on its way. */
export function welcomeWithPopup(call: PopupCall) {
  waiting.push(call)
  showPagePopup(call)
}

/** For the pop-up itself: runs `open` when its page asks for it by its key. */
export function onPagePopup(key: () => string | undefined, open: () => void) {
  const context = useLayoutPageContext()
  const listener = (call: PopupCall) => {
    if (call.pageId !== context?.layoutPageId || call.key !== key())
      return
    waiting = waiting.filter(({ key, pageId }) => key !== call.key || pageId !== call.pageId)
    open()
  }
  uni.$on(event, listener)
  onUnmounted(() => uni.$off(event, listener))
  waiting.forEach(listener)
}
