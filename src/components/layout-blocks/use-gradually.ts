import { onUnmounted, ref, watch } from 'vue'

const firstScreen = 8
const pauseMs = 100

/**
 * How many blocks of a page to draw by now: what the screen shows at once, the rest a little later, so that its pictures
 * and the shopper's taps don't wait for what nobody sees yet. `page` changes when another page takes the place of this
 * one; while it is `covered`, the rest waits.
 */
export function useGradually(length: () => number, page: () => unknown, covered: () => boolean) {
  const count = ref(firstScreen)
  let timer: ReturnType<typeof setTimeout> | undefined

  function goOn(more: number) {
    if (count.value >= length())
      return
    timer = setTimeout(() => {
      count.value += more
      goOn(more * 2)
    }, pauseMs)
  }

  watch(page, () => void (count.value = firstScreen))
  watch([page, covered], () => {
    clearTimeout(timer)
    if (!covered())
      goOn(3)
  }, { immediate: true })
  onUnmounted(() => clearTimeout(timer))
  return count
}
