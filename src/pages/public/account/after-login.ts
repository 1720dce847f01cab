import { oneTapLoginPage, tabbarPagePath } from '@/common/constants'
import { useLogin } from '@/common/hooks/use-login'
import { $back, $goHome, openPage, pageRouteAt } from '@/common/navigation'
import { useUserStore } from '@/common/stores/user'

/** Leads back to where the user was asked to log in; home, when there is no such place. */
export function returnAfterLogin(ownRoute: string) {
  const below = pageRouteAt(2)
  if (below && !['/', ownRoute, oneTapLoginPage].includes(below))
    return $back()
  $goHome()
}

/** Takes a token into use, if the server gave one, and says whether the pages beneath may be shown again. */
export function useToken() {
  const user = useUserStore()
  const { login } = useLogin()

  return async (token: unknown) => {
    if (!token || typeof token !== 'string')
      return true
    const formerId = user.lastUserId
    const record = await login(token).catch(() => undefined)
    if (!formerId || record?.userId === formerId)
      return true
    openPage(tabbarPagePath.home, 'reLaunch') // those pages are the former user's: the app starts anew
    return false
  }
}
