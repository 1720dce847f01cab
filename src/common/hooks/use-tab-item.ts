import { computed, watchEffect } from 'vue'
import { tabbarTitles } from '@/common/constants'
import { $t } from '@/common/messages'
import { useInitStore } from '@/common/stores'
import { usePageShown } from './use-page-shown'
import { usePageTitle } from './use-page-title'

/** A tab page has the title of its item in the tab bar, and is marked there whichever way it was opened. */
export function useTabItem(name: 'classify' | 'cart' | 'nearby') {
  const init = useInitStore()
  const index = computed(() => init.hasTabbarPage(name))
  const isShown = usePageShown()

  watchEffect(() => {
    if (isShown.value && index.value >= 0)
      init.setTabbarPageIndex(index.value)
  })
  usePageTitle(() => {
    const text = init.tabbarData[index.value]?.text
    return text && tabbarTitles.includes(text) ? $t(`tabbar.${text}`) : text
  })
}
