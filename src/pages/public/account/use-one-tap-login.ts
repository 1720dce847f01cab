import { loginPage, oneTapLoginPage } from '@/common/constants'
import { useLogin } from '@/common/hooks/use-login'
import { tellFailure } from '@/common/hooks/use-submit'
import { $goRedirectTo, pageRouteAt } from '@/common/navigation'
import { sendToHost } from '@/common/platform/host-app'
import { useBasicsStore } from '@/common/stores'
import { useConsent } from '@/components/form/consent-row/use-consent'
import { returnAfterLogin } from './after-login'

/** Logs in with a token of the application that this app runs in. */
export function useOneTapLogin() {
  const basics = useBasicsStore()
  const { login } = useLogin()
  const { isAgreed, links, hasConsent } = useConsent({ when: 14, id: 13, label: 'public.网络服务协议' })

  const isOnTop = () => pageRouteAt() === oneTapLoginPage
  /** Each tap may bring a reply, at any time: one login is enough. */
  let isTaken = false

  async function takeReply(token: unknown) {
    if (isTaken || !isOnTop() || typeof token !== 'string' || !token.trim())
      return
    isTaken = true
    try {
      const user = await login(token)
      if (!isOnTop())
        return
      if (basics.hasInvitation && !user?.parentPhone)
        $goRedirectTo('/pages/public/account/bindRecommender')
      else
        returnAfterLogin(loginPage)
    }
    catch (reason) {
      isTaken = false
      tellFailure(reason)
    }
  }

  function logIn() {
    if (hasConsent())
      sendToHost('tokenLogin', { msg: 'sendAutoLogin' }, takeReply)
  }

  return { isAgreed, links, logIn }
}
