import type { ChatMessage, Conversation, OutgoingMessage } from '@/common/api/chat'
import { onHide, onShow, onUnload } from '@dcloudio/uni-app'
import { computed, ref, shallowRef, watch } from 'vue'
import { $t } from '@/common/messages'
import { $back } from '@/common/navigation'
import { useIMStore } from '@/common/stores/IM'
import { emitChat, imUserInfo, onChat, ownImId, sessionKeyOf } from '@/common/utils/IM/session'
import { mergeHistory, withOutgoing } from './history'
import { appClient } from './sending'

const opers = { open: 1, close: 2 }

/** The messages of the chat page, oldest first. It tells the app and the server that this conversation is being read. */
export function useConversation(conversation: Conversation) {
  const { chatlinkid, otherId } = conversation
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
    appClient().outbox.askHistory(conversation)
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
  appClient().expectResponse() // the connection may have died unnoticed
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

  const rows = computed(() => withOutgoing(messages.value, im.pendingImMessages.filter(text => text.chatlinkid === chatlinkid), ownId.value))

  /** The user decides what becomes of a text that was not sent. */
  function decide(text: OutgoingMessage) {
    const { outbox } = appClient()
    uni.showActionSheet({
      itemList: [$t('chat.sendAgain'), $t('controls.delete')],
      success: ({ tapIndex }) => outbox.remove(text) && tapIndex === 0 && outbox.say(conversation, text.c, text.ct),
      fail: () => {},
    })
  }

  return { rows, decide, ownId, isOver }
}
