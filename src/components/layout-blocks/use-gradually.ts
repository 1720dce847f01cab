import { onUnmounted, ref, watch } from 'vue'

const firstScreen = 8
const behindSkeleton = 4
const pauseMs = 100

/**
 * How many blocks of a page to draw by now: what the screen shows at once, the rest a little later, so that its pictures
 * and the shopper's taps don't wait for what nobody sees yet. `page` changes when another page takes the place of this one.
 *
 * While a skeleton covers it, the first few blocks go ahead: the view lays them out while the script makes the others of
 * the first screen. The rest waits until the page can be seen.
 */
export function useGradually(length: () => number, page: () => unknown, covered: () => boolean) {
  const count = ref(0)
  let timer: ReturnType<typeof setTimeout> | undefined
  const drawAtLeast = (blocks: number) => void (count.value = Math.max(count.value, blocks))

  function goOn(more: number) {
    if (count.value >= length())
      return
    timer = setTimeout(() => {
      count.value += more
      goOn(more * 2)
    }, pauseMs)
  }

  watch(page, () => void (count.value = 0))
  watch([page, covered], () => {
    clearTimeout(timer)
    if (covered()) {
      drawAtLeast(behindSkeleton)
      timer = setTimeout(() => drawAtLeast(firstScreen))
    }
    else {
      drawAtLeast(firstScreen)
      goOn(3)
    }
  }, { immediate: true })
  onUnmounted(() => clearTimeout(timer))
  return count
}
