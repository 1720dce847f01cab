import { onScopeDispose, ref } from 'vue'

const now = ref(Date.now())
let watchers = 0
let timer: ReturnType<typeof setInterval>

/** The present time, to the second. All count-downs on screen share one clock, which stops with the last of them. */
export function useNow() {
  now.value = Date.now()
  if (!watchers++)
    timer = setInterval(() => void (now.value = Date.now()), 1000)
  onScopeDispose(() => {
    if (!--watchers)
      clearInterval(timer)
  })
  return now
}
