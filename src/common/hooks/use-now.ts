import { onScopeDispose, ref } from 'vue'

const now = ref(Date.now())
let watchers = 0
let timer: ReturnType<typeof setInterval>

/** The current time, to the second. All countdowns on screen share one timer, which stops with the last of them. */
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
