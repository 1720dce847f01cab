import { onUnmounted } from 'vue'
import { originOf } from '@/common/utils/web-url'

/** How often a page looks whether its view has made the frame. */
const lookEveryMs = 50

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** Matches the URLs that may be loaded: those of the origin, and what is no web page, such as "tel:". */
export const insideOrigin = (url: string) => `^(?:(?!https?:).*|${escaped(originOf(url) ?? '')}(?:[/?#].*)?)$`

/**
 * Keeps the frame on a phone's page at the origin of `src`, and tells where else it wanted to go: the runtime gives its
 * bridge to whatever the frame shows.
 */
export function keepAtOrigin(page: PlusWebviewWebviewObject, src: string, onLeave: (url: string) => void) {
  const timer = setInterval(() => {
    const [frame] = page.children()
    if (!frame)
      return
    clearInterval(timer)
    frame.overrideUrlLoading({ mode: 'allow', match: insideOrigin(src) }, ({ url }: { url: string }) => onLeave(url))
  }, lookEveryMs)
  onUnmounted(() => clearInterval(timer))
}
