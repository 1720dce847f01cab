import type { ShownGroup } from './follow-group'
import { onHide, onShow, onUnload } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { getGroupInfo } from '@/common/api/activities'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { $t } from '@/common/messages'
import { $goHome } from '@/common/navigation'
import { useUserStore } from '@/common/stores'
import { failureText } from '@/common/utils/failure-text'
import { $toastApp } from '@/common/utils/feedback'
import { followGroup, groupStates } from './follow-group'

/** The group of a payment, kept up to date while its page is on screen. */
export function useGroup(payCode?: string) {
  const group = shallowRef<ShownGroup>()
  /** Why there is no group to show. */
  const failure = ref(payCode ? '' : $t('classify.暂无内容'))

  function take(found: ShownGroup) {
    group.value = found
    if (found.state === groupStates.failed) {
      $goHome()
      $toastApp($t('spellgroup.拼团失败'))
    }
  }

  const retryOnReturn = useRetryOnReturn(() => !!failure.value, load)
  const { start, stop } = followGroup(async () => (await getGroupInfo(payCode!)).data, take, (reason) => {
    failure.value = failureText(reason)
    retryOnReturn(reason)
  })

  function load() {
    if (!payCode || useUserStore().isGuest())
      return
    failure.value = ''
    start()
  }
  onShow(load)
  onHide(stop)
  onUnload(stop)

  return { group, line: computed(() => group.value?.deputy?.[0]), failure, load }
}
