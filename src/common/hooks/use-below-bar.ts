import { getCurrentInstance, nextTick, ref } from 'vue'

/**
 * For lists that take turns below a bar which stays at the top of the page. Deep in one of them, the next one starts below
 * the bar, and not where the page ends because it has too few rows. `block` is the class of what holds the bar and the lists;
 * `above` gives the height of what stays above the bar.
 */
export function useBelowBar(block: string, above = () => 0) {
  const instance = getCurrentInstance()!.proxy
  /** The list on screen has to be as high as the screen. */
  const fillsScreen = ref(false)

  function turn(change: () => void) {
    uni.createSelectorQuery().in(instance).select(`.${block}`).boundingClientRect().selectViewport().scrollOffset(() => {}).exec(async ([box, page]) => {
      change()
      fillsScreen.value = box.top < above() + 1
      await nextTick()
      if (fillsScreen.value)
        uni.pageScrollTo({ scrollTop: page.scrollTop + box.top - above(), duration: 0 })
    })
  }

  return { fillsScreen, turn }
}
