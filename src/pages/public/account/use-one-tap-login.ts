import { useToken } from '@/common/account/use-token'
import { loginPage, oneTapLoginPage } from '@/common/constants'
import { $t } from '@/common/messages'
import { $goRedirectTo, pageRouteAt } from '@/common/navigation'
import { sendToHost } from '@/common/platform/host-app'
import { useBasicsStore, useUserStore } from '@/common/stores'
import { $toastApp } from '@/common/utils/feedback'
import { useConsent } from '@/components/form/consent-row/use-consent'
import { returnAfterLogin } from './after-login'

/** Logs in with a token of the application that this app runs in. */
export function useOneTapLogin() {
  const basics = useBasicsStore()
  const user = useUserStore()
  const takeToken = useToken()
  const { isAgreed, links, hasConsent } = useConsent({ when: 14, id: 13, label: 'public.网络服务协议' })

  const isOnTop = () => pageRouteAt() === oneTapLoginPage
  /** Each tap may bring a reply, at any time: one login is enough. */
  let isTaken = false

  async function takeReply(token: unknown) {
    if (isTaken || !isOnTop() || typeof token !== 'string' || !token.trim())
      return
    isTaken = true
    if (!await takeToken(token).catch(() => true) || !isOnTop())
      return
    if (!user.isLogin) { // the user's record got lost: the next tap asks again
      isTaken = false
      return $toastApp($t('app.lost'))
    }
    if (basics.hasInvitation && !user.userInfo.parentPhone)
      $goRedirectTo('/pages/public/account/bindRecommender')
    else
      returnAfterLogin(loginPage)
  }

  function logIn() {
    if (hasConsent())
      sendToHost('tokenLogin', { msg: 'sendAutoLogin' }, takeReply)
  }

  return { isAgreed, links, logIn }
}
