/*
 * Runs the user tab by joining its layout page, the shopper's own figures and the tab's lifecycle.
 * The layout is loaded once during setup, and again through the returned `load` or a retry after a
 * failure. Each show refreshes the statistics and, for those signed in, their info, messages and
 * unread count.
 */
import { provide, ref, watch } from 'vue'
import { AppLayoutPageContextKey, useLayoutTabPage, useTabPageLifecycle } from '@/common/decoration'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { skipToast } from '@/common/request/interceptors'
import { useIMStore, useUserStore } from '@/common/stores'
import { failureText } from '@/common/utils/failure-text'
import { toastLost } from '@/common/utils/feedback'
import { useProfitStatistic } from './use-profit-statistic'

const userPage = 2

/** The user centre: its page comes once, what it tells of the shopper is fresh whenever it is shown. */
export function useUserTab(key: string, endRefresh: () => void) {
  const { getPageInfo, checkNewUser, ...page } = useLayoutTabPage()
  const { statistics, load: loadStatistics } = useProfitStatistic()
  const user = useUserStore()
  const lifecycle = useTabPageLifecycle(key)
  const isShow = ref(false)
  /** Why there is nothing to show. */
  const failure = ref('')
  // The retry passes `true` for `refresh`, unlike the first load.
  const retryOnReturn = useRetryOnReturn(() => !!failure.value, () => load(true))

  async function load(refresh = false) {
    try {
      await getPageInfo(userPage, refresh)
      failure.value = ''
    }
    catch (reason) {
      failure.value = failureText(reason)
      // `failure` is set beforehand because the retry's condition reads it.
      retryOnReturn(reason)
      if (reason instanceof Error)
        console.error(reason)
    }
  }

  // Guests get their statistics too, as these are answered without a request for them.
  function refreshUser() {
    loadStatistics()
    if (user.isGuest())
      return
    user.getUserInfo().catch(skipToast)
    user.getMsgCount().catch(skipToast)
    useIMStore().refreshUnread()
  }

  // The watcher below also fires while the tab is hidden; the check then waits for the next show.
  const welcome = () => isShow.value && checkNewUser('user')

  provide(AppLayoutPageContextKey, { contextId: 'user', layoutPageId: 'user' })
  lifecycle.onShow(() => {
    isShow.value = true
    refreshUser()
    welcome()
  })
  lifecycle.onHide(() => isShow.value = false)
  // `finally` ends the pull-down indicator after a failure as well.
  lifecycle.onPullDownRefresh(() => user.getUserInfo().catch(toastLost).finally(endRefresh))
  lifecycle.onReachBottom(() => uni.$emit('onUserPageReachBottom'))
  watch(() => [user.newUser, user.newStore], welcome)
  load()

  return { ...page, statistics, failure, load }
}
