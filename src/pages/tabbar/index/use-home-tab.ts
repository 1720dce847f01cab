import { provide, ref, watch } from 'vue'
import { AppLayoutPageContextKey, useLayoutTabPage, useTabPageLifecycle } from '@/common/decoration'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { useUserStore } from '@/common/stores'
import { failureText } from '@/common/utils/failure-text'
import { toastLost } from '@/common/utils/feedback'
import { wait } from '@/common/utils/wait'
// #ifdef H5
import { urgentWait } from '@/common/platform/urgent-wait.h5'
// #endif

const homePage = 1

/** Blocks get this long to fetch their goods and pictures behind the skeleton. */
const blocksNeedMs = 600

/** The shop's home page: from the configuration to the blocks on screen, and over again after a pull-down. */
export function useHomeTab(key: string, endRefresh: () => void) {
  const { getPageInfo, checkNewUser, ...page } = useLayoutTabPage()
  const user = useUserStore()
  const lifecycle = useTabPageLifecycle(key)
  const skeletonShow = ref(true)
  /** Why there is nothing to show. */
  const failure = ref('')
  const retryOnReturn = useRetryOnReturn(() => !!failure.value, () => load(true))

  async function load(refresh = false) {
    skeletonShow.value = true
    let begin = Date.now()
    try {
      begin = await getPageInfo(homePage, refresh)
      failure.value = ''
    }
    catch (reason) {
      if (reason instanceof Error)
        console.error(reason)
      if (page.componentsList.length) { // what was on screen stays
        toastLost(reason)
      }
      else {
        failure.value = failureText(reason)
        retryOnReturn(reason)
      }
    }
    endRefresh()
    const leftMs = begin + blocksNeedMs - Date.now()
    // #ifdef H5
    await urgentWait(leftMs) // the blocks keep a browser busy just now
    // #endif
    // #ifndef H5
    await wait(leftMs)
    // #endif
    skeletonShow.value = false
  }

  const welcome = () => checkNewUser('home')

  provide(AppLayoutPageContextKey, { contextId: 'home', layoutPageId: 'home' })
  lifecycle.onShow(welcome)
  lifecycle.onPullDownRefresh(() => load(true))
  lifecycle.onReachBottom(() => uni.$emit('onHomePageReachBottom'))
  watch(() => [user.newUser, user.newStore], welcome) // known only some time after the login
  load()

  return { ...page, skeletonShow, failure, load }
}
