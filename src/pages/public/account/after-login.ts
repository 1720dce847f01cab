import { oneTapLoginPage } from '@/common/constants'
import { $back, $goHome, pageRouteAt } from '@/common/navigation'

/** Leads back to where the user was asked to log in; home, when there is no such place. */
export function returnAfterLogin(ownRoute: string) {
  const below = pageRouteAt(2)
  if (below && !['/', ownRoute, oneTapLoginPage].includes(below))
    return $back()
  $goHome()
}
