import { deleteAccount, logoutCustomer } from '@/common/api/settings'
import { tabbarPagePath } from '@/common/constants'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { openPage } from '@/common/navigation'
import { stored } from '@/common/storage'
import { useUserStore } from '@/common/stores'
import { $showModal } from '@/common/utils/feedback'

/** Logging out, and closing the account for good. */
export function useFarewell() {
  const user = useUserStore()

  const [leave, loggingOut] = useSubmit(async () => {
    await logoutCustomer().catch((reason) => {
      if (stored.token.get()) // otherwise the server had ended this login before
        throw reason
    })
    user.outLogin()
    openPage(tabbarPagePath.home, 'reLaunch') // no page of theirs stays open
  })

  const [close] = useSubmit(async () => {
    await deleteAccount()
    user.outLogin()
    // Home lies below, or nothing would lead out of the page but registering
    uni.reLaunch({ url: tabbarPagePath.home, success: () => openPage('/pages/public/account/register') })
  })

  return {
    loggingOut,
    logOut: async () => await $showModal({ content: $t('setting.确定要退出当前登录'), confirmText: $t('common.确定') }) && leave(),
    closeAccount: async () => await $showModal({ content: $t('setting.确定要注销当前账号') }) && close(),
  }
}
