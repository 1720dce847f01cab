// The link to the messaging server. `socket.ts` keeps a connection, `frame.ts` writes and reads what goes over it, `client.ts`
// logs in and holds what is sent until then, `handlers.ts` does what the server's messages ask for. The app and the chat page
// tell each other by the events of `session.ts`, and read the rest from the store.
import { isLost } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { stored } from '@/common/storage'
import { useIMStore } from '@/common/stores/IM'
import { useUserStore } from '@/common/stores/user'
import { imClient } from './client'
import { loadDecompressor } from './frame'
import { emitChat, imUserInfo, onChat } from './session'

export { imClient }

const retryDelayMs = 10_000

/** The login that the client runs for. Each start is a new object, so that an earlier one knows when it is over. */
let run: { token: string } | undefined
let retryTimer: ReturnType<typeof setTimeout> | undefined

/** Connects the logged-in user, unless that is under way. After the server has ended the link, it makes a new one. */
export async function startIm() {
  const token = stored.token.get()
  if (run && run.token !== token)
    emitChat('chatEnded')
  const im = useIMStore()
  if (!token || im.linkState !== 'closed')
    return
  const started = run = { token }
  clearTimeout(retryTimer)
  im.linkState = 'connecting'
  try {
    const user = useUserStore()
    await Promise.all([im.getConfig(), user.isLogin || user.getUserInfo(), loadDecompressor()])
    if (run === started)
      imClient.init()
  }
  catch (failure) {
    skipToast(failure)
    if (run !== started)
      return
    im.linkState = 'closed'
    if (isLost(failure))
      retryTimer = setTimeout(startIm, retryDelayMs)
  }
}

onChat('chatEnded', () => {
  run = undefined
  clearTimeout(retryTimer)
  imClient.quit()
  imUserInfo.remove()
})
