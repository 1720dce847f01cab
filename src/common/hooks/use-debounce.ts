import { onScopeDispose } from 'vue'

/** Acts once `start` has not been called for `pauseMs`, unless the page has gone: `watch(keyword, useDebounce(search, 300).start)`. */
export function useDebounce(act: () => unknown, pauseMs: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const cancel = () => clearTimeout(timer)
  onScopeDispose(cancel)

  function start() {
    cancel()
    timer = setTimeout(act, pauseMs)
  }
  return { start, cancel }
}
