import type { ChatMessage } from '@/common/api/chat'
import { ImEventEmitter } from './emitter'
import { emitChat, onChat, ownImId, sessionKeyOfMessage } from './session'

let newMessageSound: UniApp.InnerAudioContext | undefined

function ring() {
  // #ifdef APP-PLUS
  if (plus.os.name === 'Android' && plus.device.getVolume() === 0)
    return
  // #endif
  // "ambient" leaves the user's music playing
  newMessageSound ??= Object.assign(uni.createInnerAudioContext(), { src: '/static/newMsg.mp3', sessionCategory: 'ambient' })
  newMessageSound.play()
}

/** Every pushed message passes here: to the page that shows it, or else to the unread count. */
class ChatMessageBus extends ImEventEmitter<{ newChatMsg: [{ curChatMsg: ChatMessage, sessionKey: string }] }> {
  private openSessionKey = ''

  constructor() {
    super()
    onChat('sessionOper', key => this.openSessionKey = key)
  }

  saveMsg(curChatMsg: ChatMessage) {
    const sessionKey = sessionKeyOfMessage(ownImId(), curChatMsg)
    const bodyuid = String(curChatMsg.uid)
    this.fire('newChatMsg', { curChatMsg, sessionKey })
    emitChat('newChatMsg', { curChatMsg, sessionKey })
    const ownId = ownImId() // the chat page may have learnt it from this message
    if (this.openSessionKey !== sessionKeyOfMessage(ownId, curChatMsg) && bodyuid !== ownId)
      emitChat('updateReadMessageNum', { curChatMsg, bodyuid })
    if (!this.openSessionKey)
      ring()
  }
}

export const chatMessageBus = new ChatMessageBus()
