import { watch } from 'vue'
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

/** Whoever logs in, or starts the app logged in, gets the count of unread messages and a link to the messaging server. */
export function followLogin() {
  const user = useUserStore()
  // Storage is not reactive, but each login loads the user's record anew
  watch(() => user.isLogin && user.userInfo && stored.token.get(), () => setTimeout(() => {
    if (!user.isLogin)
      return
    user.getMsgCount().catch(() => {})
    startChat()
  }, startDelayMs))
  onChat('chatWanted', startChat)
}
