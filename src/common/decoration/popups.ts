import { onUnmounted } from 'vue'
import { useLayoutPageContext } from './context'

interface PopupCall { key?: string, pageId?: string }

const event = 'layoutPagePopupShow'

/** A welcome or a quick tap can ask for a pop-up before its block has been drawn. The call waits for it. */
let waiting: PopupCall[] = []

/** Opens the pop-up with this key on this page. */
export function showPagePopup(call: PopupCall) {
  waiting.push(call)
  uni.$emit(event, call)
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
