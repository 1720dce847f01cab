import type { ChatMessage, Conversation, OutgoingMessage } from '@/common/api/chat'
import { onHide, onShow, onUnload } from '@dcloudio/uni-app'
import { computed, ref, shallowRef, watch } from 'vue'
import { $back } from '@/common/navigation'
import { useIMStore } from '@/common/stores/IM'
import { withCodes } from '@/common/utils/code'
import { emitChat, imUserInfo, onChat, ownImId, sessionKeyOf } from '@/common/utils/IM/session'
import { mergeHistory } from './history'
import { appClient } from './sending'

const opers = { open: 1, close: 2 }

/** The messages of the chat page, oldest first. It tells the app and the server that this conversation is being read. */
export function useConversation({ chatlinkid, otherId }: Conversation) {
  const im = useIMStore()
  const messages = shallowRef<ChatMessage[]>([])
  /** At first a guess, which the first message confirms or corrects. */
  const ownId = ref(ownImId())
  /** The login that opened the page is over. */
  const isOver = ref(false)
  let isShown = true

  const sessionKey = () => sessionKeyOf(ownId.value, otherId)

  const isHere = ({ uid, touid }: ChatMessage) => [uid, touid].some(id => String(id) === otherId)

  /** The messaging server may know the user by another id than the shop does: a message here names it beside the other party's. */
  function learnOwnId({ uid, touid }: ChatMessage) {
    const id = String([uid, touid].find(id => id && String(id) !== otherId) ?? ownId.value)
    if (id === ownId.value)
      return
    imUserInfo.set({ nick: '', ...imUserInfo.get(), id })
    ownId.value = id
    if (isShown)
      emitChat('sessionOper', sessionKey())
  }

  const tellServer = (oper: number) => appClient().send('WxSessionOperReq', { chatlinkid, oper })

  function announce() {
    emitChat('sessionOper', sessionKey())
    tellServer(opers.open)
  }

  function catchUp() {
    ownId.value = ownImId()
    appClient().outbox.askHistory(chatlinkid)
    if (isShown)
      announce()
  }

  const subscriptions = [
    watch(() => im.linkState === 'ready', isReady => isReady && catchUp(), { flush: 'sync' }),
    onChat('initChatMsg', (history) => {
      // The response does not say whose history it is
      if (!history.every(isHere))
        return
      learnOwnId(history[0])
      messages.value = mergeHistory(messages.value, history)
    }),
    onChat('newChatMsg', (message) => {
      if (!isHere(message) || messages.value.some(({ mid }) => String(mid) === String(message.mid)))
        return
      learnOwnId(message)
      messages.value = [...messages.value, message]
    }),
    // A chat page that lay above this one may close after this one shows again
    onChat('sessionOper', key => !key && isShown && announce()),
    onChat('chatEnded', () => {
      leave()
      isOver.value = true
      messages.value = []
    }),
  ]

  function leave() {
    subscriptions.forEach(unsubscribe => unsubscribe())
    emitChat('sessionOper', '')
  }

  catchUp()
  onShow(() => {
    if (isOver.value)
      return void setTimeout($back) // once the move that showed it has ended
    emitChat('chatWanted')
    if (!isShown)
      announce()
    isShown = true
  })
  onHide(() => void (isShown = false))
  onUnload(() => {
    if (isOver.value)
      return
    tellServer(opers.close)
    leave()
  })

  /** What the user has said here and the server has not given back yet, as messages of their own. */
  const outgoing = computed(() => {
    const avatar = messages.value.find(({ uid }) => String(uid) === ownId.value)?.avatar
    return im.pendingImMessages
      .filter(message => message.chatlinkid === chatlinkid)
      .map(message => withCodes<ChatMessage & OutgoingMessage>({ ...message, uid: ownId.value, avatar }))
  })

  const repeat = (message: OutgoingMessage) => appClient().outbox.repeat(message)

  return { messages, outgoing, repeat, ownId, isOver }
}
