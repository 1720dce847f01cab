import { tabbarPagePath } from '@/common/constants'
import { useLogin } from '@/common/hooks/use-login'
import { openPage } from '@/common/navigation'
import { isLost } from '@/common/request'
import { useUserStore } from '@/common/stores/user'

/**
 * Logs in with a token, if the server gave one, and says whether the open pages may be shown again. It rejects while nobody
 * can tell whose they are: then the user is still to log in.
 */
export function useToken() {
  const user = useUserStore()
  const { login } = useLogin()

  return async (token: unknown) => {
    if (!token || typeof token !== 'string')
      return true
    const formerId = user.lastUserId
    const record = await login(token).catch((failure) => {
      if (!formerId || !isLost(failure))
        return
      user.endLogin()
      throw failure
    })
    if (!formerId || record?.userId === formerId)
      return true
    openPage(tabbarPagePath.home, 'reLaunch') // those pages are the former user's: the app starts anew
    return false
  }
}
