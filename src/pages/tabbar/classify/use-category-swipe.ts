import { ref } from 'vue'

/** So far a finger pulls before it means the next category. */
const pull = 120
/** This close to the end of the list a pull counts. */
const nearEnd = 10

interface Touch { touches: { clientY: number }[], changedTouches: { clientY: number }[] }

/** At the end of a category's goods, pulling on leads to the next category. */
export function useCategorySwipe(height: () => number, next: () => void) {
  /** The list is longer than its place: only such a list can be pulled past its end. */
  const canScroll = ref(false)
  const isAtEnd = ref(false)
  /** Letting go now leads on. */
  const isPulled = ref(false)
  let start = 0

  return {
    canScroll,
    isAtEnd,
    isPulled,
    handleScroll({ detail }: { detail: { scrollHeight: number, scrollTop: number } }) {
      canScroll.value = detail.scrollHeight > height()
      isAtEnd.value = canScroll.value && detail.scrollHeight - detail.scrollTop <= height() + nearEnd
      isPulled.value &&= isAtEnd.value
    },
    handleTouchstart({ touches: [finger] }: Touch) {
      start = isAtEnd.value ? finger.clientY : 0
    },
    handleTouchmove({ touches: [finger] }: Touch) {
      isPulled.value = start > 0 && start - finger.clientY > pull
    },
    handleTouchend({ changedTouches: [finger] }: Touch) {
      const isMeant = start > 0 && start - finger.clientY > pull
      start = 0
      isPulled.value = false
      if (isMeant)
        next()
    },
  }
}
