import { onUnmounted } from 'vue'

/** Everything a site needs, except permission to navigate the app's own window. */
const sandbox = 'allow-scripts allow-same-origin allow-forms allow-modals allow-popups allow-downloads'

let frameCount = 0
const listeners = new Set<(event: MessageEvent) => void>()

/** The runtime obeys its messages whoever sent them. Call this before the app is mounted, so that this listener runs first. */
export function interceptFrameMessages() {
  addEventListener('message', (event) => {
    if (event.data?.type !== 'WEB_INVOKE_APPSERVICE')
      return
    event.stopImmediatePropagation()
    listeners.forEach(listener => listener(event))
  })
}

/** Gives the attributes of a frame that cannot move the app, and hands on what the site at `src` itself posts. */
export function useConfinedFrame(src: () => string, onMessage: (message: unknown) => void) {
  const name = `web-frame-${++frameCount}`

  function listener({ source, origin, data: { data } }: MessageEvent) {
    const frame = document.querySelector<HTMLIFrameElement>(`iframe[name=${name}]`)
    if (data?.name === 'postMessage' && frame && source === frame.contentWindow && origin === new URL(src()).origin)
      onMessage(data.arg)
  }

  listeners.add(listener)
  onUnmounted(() => listeners.delete(listener))
  return { name, sandbox }
}
