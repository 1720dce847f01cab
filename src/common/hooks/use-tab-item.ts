import { computed, watchEffect } from 'vue'
import { tabbarTitles } from '@/common/constants'
import { $t } from '@/common/messages'
import { useInitStore } from '@/common/stores'
import { usePageShown } from './use-page-shown'
import { usePageTitle } from './use-page-title'

/** Titles of tab pages that the shop's tab bar leaves out. */
const ownTitles = { home: '首页', classify: '分类', cart: '购物车', nearby: '附近', userInfo: '个人中心' }

type TabName = keyof typeof ownTitles

/** A tab page is marked in the tab bar whichever way it was opened. Gives the position of its item. */
export function useTabMark(name: TabName) {
  const init = useInitStore()
  const index = computed(() => init.hasTabbarPage(name))
  const isShown = usePageShown()
  watchEffect(() => {
    if (isShown.value && index.value >= 0)
      init.setTabbarPageIndex(index.value)
  })
  return index
}

/** A tab page with the title of its item in the tab bar. */
export function useTabItem(name: TabName) {
  const init = useInitStore()
  const index = useTabMark(name)
  usePageTitle(() => {
    const text = init.tabbarData[index.value]?.text
    return text && !tabbarTitles.includes(text) ? text : $t(`tabbar.${text || ownTitles[name]}`)
  })
}
