import { getStoreJoinState, joinStates } from '@/common/api/store-join'
import { useAskOrBack } from '@/common/hooks/use-ask-or-back'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'
import { useUserStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { $showModal } from '@/common/utils/feedback'

/** Leads an applicant to where the application stands. `joinType` is handed on, for a link to the settlement provider's kind. */
export function useLanding(joinType?: string) {
  const user = useUserStore()
  const askOrBack = useAskOrBack()

  /** Asks for a phone number where the account has none. */
  async function hasPhone() {
    if (!user.isLogin) // right after the start the record is still on its way
      await user.getUserInfo()
    if (user.userInfo.phone)
      return true
    if (await askOrBack({ content: $t('public.绑定手机号码提示') }))
      $goTo('/pages/public/account/binding')
    return false
  }

  const [apply, applying] = useSubmit(async () => {
    if (!await hasPhone())
      return
    const state = (await getStoreJoinState()).data?.state
    if (isCode(state, joinStates.inReview))
      $goTo('/pages/store/join/success', { type: 'success' })
    else if (isCode(state, joinStates.approved))
      $showModal({ content: $t('store.joinSuccess'), confirmText: $t('classify.我知道了') })
    else if (isCode(state, joinStates.rejected))
      $goTo('/pages/store/join/success', { type: 'error', joinType })
    else
      $goTo('/pages/store/join/type', { joinType })
  }, { stays: true })

  return { hasPhone, apply, applying }
}
