import { watch } from 'vue'
import { settings } from '@/common/settings'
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
  watch(() => user.isLogin && user.userInfo.userId, () => setTimeout(() => {
    if (!user.isLogin)
      return
    user.getMsgCount().catch(() => {})
    startChat()
  }, startDelayMs))
  onChat('chatWanted', startChat)
}
