import { onUnmounted } from 'vue'
import { originOf } from '@/common/utils/web-url'

/** How often a page looks whether its view has made the frame. */
const lookEveryMs = 50

/** Runs `found` with the frame on a phone's page, as soon as there is one. */
function awaitFrame(page: PlusWebviewWebviewObject, found: (frame: PlusWebviewWebviewObject) => void) {
  const timer = setInterval(() => {
    const [frame] = page.children()
    if (!frame)
      return
    clearInterval(timer)
    found(frame)
  }, lookEveryMs)
  onUnmounted(() => clearInterval(timer))
}

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** Matches the URLs that may be loaded: those of the origin, and what is no web page, such as "tel:". */
export const insideOrigin = (url: string) => `^(?:(?!https?:).*|${escaped(originOf(url) ?? '')}(?:[/?#].*)?)$`

/**
 * Keeps the frame on a phone's page at the origin of `src`, and tells where else it wanted to go: the runtime gives its
 * bridge to whatever the frame shows.
 */
export function keepAtOrigin(page: PlusWebviewWebviewObject, src: string, onLeave: (url: string) => void) {
  awaitFrame(page, frame => frame.overrideUrlLoading({ mode: 'allow', match: insideOrigin(src) }, ({ url }: { url: string }) => onLeave(url)))
}

/** Tells the URL of each page that the frame on a phone's page goes on to. */
export function followFrame(page: PlusWebviewWebviewObject, onMove: (url: string) => void) {
  const tell = (frame: PlusWebviewWebviewObject) => onMove(frame.getURL() ?? '')
  awaitFrame(page, frame => (['titleUpdate', 'loaded'] as const).forEach(event => frame.addEventListener(event, () => tell(frame))))
}
