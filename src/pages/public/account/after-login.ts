import { oneTapLoginPage } from '@/common/constants'
import { useLogin } from '@/common/hooks/use-login'
import { $back, $goHome, pageRouteAt } from '@/common/navigation'

/** Leads back to where the user was asked to log in; home, when there is no such place. */
export function returnAfterLogin(ownRoute: string) {
  const below = pageRouteAt(2)
  if (below && !['/', ownRoute, oneTapLoginPage].includes(below))
    return $back()
  $goHome()
}

/** Takes a token into use, if the server gave one. The user's record follows by itself. */
export function useToken() {
  const { login } = useLogin()
  return (token: unknown) => {
    if (token && typeof token === 'string')
      login(token).catch(() => {})
  }
}
