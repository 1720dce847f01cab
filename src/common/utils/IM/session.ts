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

/** What the app and the chat page tell each other. */
interface ChatEvents {
  newChatMsg: [ChatMessage]
  /** The newest messages of some conversation, oldest first. */
  initChatMsg: [ChatMessage[]]
  /** The key of the chat page that opened; empty when it closes. */
  sessionOper: [key: string]
  /** The user wants to chat: a client that is not running starts. */
  chatWanted: []
  /** The login is over: its messages, its unread counts and its connection go. */
  chatEnded: []
}

export const emitChat = <Name extends keyof ChatEvents>(name: Name, ...payload: ChatEvents[Name]) => uni.$emit(name, ...payload)

/** Gives the function that removes this listener, and no other. */
export function onChat<Name extends keyof ChatEvents>(name: Name, listener: (...payload: ChatEvents[Name]) => void) {
  const callback = listener as () => void // the runtime types no payload
  uni.$on(name, callback)
  return () => uni.$off(name, callback)
}
