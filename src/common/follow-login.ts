import { watch } from 'vue'
import { skipToast } from '@/common/request/interceptors'
import { settings } from '@/common/settings'
import { stored } from '@/common/storage'
import { useUserStore } from '@/common/stores/user'
import { onChat } from '@/common/utils/IM/session'

/** Delayed, so that the requests of the page that the user waits for go first. */
const startDelayMs = 1000

function startChat() {
  if (settings.imSocketUrl)
    import('@/common/utils/IM').then(({ startIm }) => startIm(), () => {}) // opening a chat tries again
}

/** After a login, or a start of the app with one, unread messages are counted and the messaging server is linked. */
export function followLogin() {
  const user = useUserStore()
  // Storage is not reactive, but each login loads the user's record anew
  watch(() => user.isLogin && user.userInfo && stored.token.get(), () => setTimeout(() => {
    if (!user.isLogin)
      return
    user.getMsgCount().catch(skipToast)
    startChat()
  }, startDelayMs))
  onChat('chatWanted', startChat)
}
