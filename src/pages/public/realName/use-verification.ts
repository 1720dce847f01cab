import type { RealNameStatus } from '@/common/api/real-name'
import { computed } from 'vue'
import { getRealNameInfo } from '@/common/api/real-name'
import { useLoad } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { useUserStore } from '@/common/stores'
import { codeOf, isCode } from '@/common/utils/code'
import { $showModal } from '@/common/utils/feedback'
import { wait } from '@/common/utils/wait'

/** The server shows a new request only after a moment. */
const reloadDelayMs = 1500

/** How the user's verification stands, and the consent that its data may be collected. */
export function useVerification() {
  const user = useUserStore()
  const refreshUser = () => user.getUserInfo().catch(() => {})

  const { data: record, page, load } = useLoad<RealNameStatus>(async () => {
    const { data } = await getRealNameInfo()
    // A withdrawal that waits beneath this page goes by the user's record
    if (isCode(data?.status, 2) && !isCode(user.userInfo.isAuth, 2))
      refreshUser()
    return data ?? {}
  })
  const status = computed(() => codeOf(record.value?.status) || 0)

  let hasConsent = false
  let question: Promise<boolean> | undefined

  async function askConsent() {
    if (hasConsent)
      return true
    question ??= $showModal({
      title: $t('public.realNameIdCardPurposeTitle'),
      content: $t('public.realNameIdCardPurpose'),
      cancelText: $t('public.realNameDisagree'),
      confirmText: $t('public.realNameAgree'),
    }).finally(() => question = undefined)
    return hasConsent = await question
  }

  async function followUp() {
    refreshUser()
    await wait(reloadDelayMs)
    await load()
  }

  return { record, status, page, askConsent, followUp, restart: () => record.value = {} }
}
