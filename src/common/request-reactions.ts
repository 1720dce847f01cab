import { closeOverlays } from '@/common/hooks/overlays'
import { $goLogin, openPage, pageRouteAt } from '@/common/navigation'
import { onReport } from '@/common/request/events'
import { useUserStore } from '@/common/stores/user'
import { $toastApp } from '@/common/utils/feedback'

/** Not while the app is still starting: the shop opens to guests, too. */
function askForLogin() {
  const [bottom] = getCurrentPages()
  if (bottom && bottom.route !== 'pages/splash')
    $goLogin()
}

/** What the app does about what the client reports. */
export function reactToRequests() {
  onReport('message', $toastApp)
  onReport('shopUnavailable', (code) => {
    if (pageRouteAt() !== '/pages/404')
      openPage(`/pages/404?type=2${code === 511 ? '&isSnapshotuser=1' : ''}`, 'reLaunch')
  })
  onReport('loginMissing', (goLogin) => {
    useUserStore().isLogin = false
    if (goLogin)
      askForLogin()
  })
  onReport('loginExpired', () => {
    closeOverlays() // they would lie over the login page, with what is the user's
    useUserStore().endLogin()
    askForLogin()
  })
}
