import type { ImClient } from './client'
import type { ImCommandName } from './commands'
import type { ChatMessage, ImId } from '@/common/api/chat'
import { useIMStore } from '@/common/stores/IM'
import { useUserStore } from '@/common/stores/user'
import { $toastApp } from '@/common/utils/feedback'
import { ImErrorCode } from './commands'
import { playMessageSound } from './message-sound'
import { emitChat, imUserInfo } from './session'

const endsLogin: unknown[] = [ImErrorCode.NOTLOGIN, ImErrorCode.TIMEOUT, ImErrorCode.KICKTED, ImErrorCode.KICKTED_H5]

const isMessage = (value: unknown): value is ChatMessage => !!value && typeof value === 'object' && 'uid' in value

/** What the server's commands tell the app, besides chat messages. */
export interface ImNotice { code?: number, msg?: string, id?: ImId, nick?: string, data?: unknown }

/** What the app does about each command of the server. A body that could not be read is an empty text. */
export const imHandlers: Partial<Record<ImCommandName, (this: ImClient, body: ImNotice) => void>> = {
  MsgTip({ code, msg }) {
    if (code === 1)
      return this.quit()
    if (code !== 2 && code !== 99)
      return
    this.outbox.refused()
    if (msg)
      $toastApp(String(msg))
  },

  WxHandshakeResp({ id, nick }) {
    const { userId, nickname } = useUserStore().userInfo
    imUserInfo.set({ id: id ?? imUserInfo.get()?.id ?? userId, nick: nick ?? nickname })
    this.shakeInit()
  },

  WxFriendMsgResp({ data }) {
    const history = Array.isArray(data) ? data.filter(isMessage).reverse() : []
    this.outbox.received(history, true)
    if (history.length)
      emitChat('initChatMsg', history)
  },

  WxFriendChatNtf(message) {
    if (!isMessage(message))
      return
    this.outbox.received([message])
    emitChat('newChatMsg', message) // first: the chat page may learn the user's own id from it
    const im = useIMStore()
    im.countUnread(message)
    if (!im.openSessionKey)
      playMessageSound()
  },

  WxFriendErrorNtf({ code }) {
    if (endsLogin.includes(code))
      this.quit()
    else
      this.outbox.refused()
  },

  WxChatItemInfoResp() {},
  WxFocusNtf() {},
}
