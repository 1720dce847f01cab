// What the app and the chat page both know. On a phone each has a copy of this module, so it keeps no state itself.
import type { ChatMessage, ImId } from '@/common/api/chat'
import { userItem } from '@/common/storage'

/** Who the user is to the messaging server. */
export const imUserInfo = userItem<{ id: ImId, nick: string }>('IMUserInfo')

export const ownImId = () => String(imUserInfo.get()?.id ?? '')

/** Names the user's conversation with another party. */
export const sessionKeyOf = (ownId: string, otherId: ImId) => `${ownId}-${otherId}`

/** Ids come as numbers and as texts. */
export function sessionKeyOfMessage(ownId: string, { uid, touid }: ChatMessage) {
  return sessionKeyOf(ownId, String(touid) === ownId ? uid : touid)
}

interface ChatEvents {
  newChatMsg: { curChatMsg: ChatMessage, sessionKey: string }
  /** The newest messages of some conversation, oldest first. */
  initChatMsg: ChatMessage[]
  /** The key of the chat page that opened; empty when it closes. */
  sessionOper: string
  updateReadMessageNum: { curChatMsg: ChatMessage, bodyuid: string }
  /** The user wants to chat: a client that is not running starts. */
  chatWanted: void
  /** The login is over, and whatever belongs to it goes. */
  chatEnded: void
}

export const emitChat = <Name extends keyof ChatEvents>(name: Name, payload: ChatEvents[Name]) => uni.$emit(name, payload)

/** Gives the function that removes this listener, and no other. */
export function onChat<Name extends keyof ChatEvents>(name: Name, listener: (payload: ChatEvents[Name]) => void) {
  uni.$on(name, listener)
  return () => uni.$off(name, listener)
}
