import type { ChatMessage, ChatSession, ImConfig, OutgoingMessage } from '@/common/api/chat'
import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { getChatSessionList, getImConfig } from '@/common/api/chat'
import { cookieJar } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { settings } from '@/common/settings'
import { deviceItem, stored, userItem } from '@/common/storage'
import { formatDate } from '@/common/utils/date'
import { onChat, ownImId, sessionKeyOf, sessionKeyOfMessage } from '@/common/utils/IM/session'
import { latestOnly } from '@/common/utils/latest-only'
import { recordsOf } from '@/common/utils/records'

const storedConfig = deviceItem<ImConfig>('IMConfig')
/** The app may be closed, or the login end, before they have arrived. No other user sends them. */
const storedMessages = userItem<OutgoingMessage[]>('pendingImMessages')

/** What the pages need of the messaging server: its configuration, and the conversations with their unread counts. */
export const useIMStore = defineStore('IM', () => {
  const tiocomConfig = ref<ImConfig>(storedConfig.get() ?? { session_cookie_name: '', res_server: '' })
  const chatMsgList = ref<ChatSession[]>([])
  /** What the user has said and the server has not given back yet, in that order. */
  const pendingImMessages = shallowRef(recordsOf(storedMessages.get()))
  /** "closed": no connection is on its way either. */
  const linkState = ref<'closed' | 'connecting' | 'ready'>('closed')
  const nextRequest = latestOnly()
  /** The conversation on screen. */
  const openSessionKey = ref('')

  async function getConfig() {
    if (!tiocomConfig.value.res_server) {
      const { data } = await getImConfig()
      if (data)
        storedConfig.set(tiocomConfig.value = data)
    }
    cookieJar.init()
  }

  function setChatMsgNotreadcount(index: number) {
    if (chatMsgList.value[index])
      chatMsgList.value[index].notreadcount = 0
  }

  /** However the user got there, the conversation on screen is read. */
  function readOpenSession() {
    const ownId = ownImId()
    setChatMsgNotreadcount(chatMsgList.value.findIndex(({ bizid }) => sessionKeyOf(ownId, bizid) === openSessionKey.value))
  }

  async function getChatMsgList() {
    const isLatest = nextRequest()
    const { data } = await getChatSessionList()
    if (!isLatest())
      return
    chatMsgList.value = data ?? []
    readOpenSession()
  }

  /** For where nobody waits for the list: a failure leaves the counts as they are. */
  function refreshUnread() {
    if (settings.imSocketUrl && stored.token.get())
      getChatMsgList().catch(skipToast)
  }

  /** Counts a new message, unless it is the user's own or its conversation is on screen. */
  function countUnread(message: ChatMessage) {
    const ownId = ownImId()
    const senderId = String(message.uid)
    if (senderId === ownId || sessionKeyOfMessage(ownId, message) === openSessionKey.value)
      return
    const session = chatMsgList.value.find(({ bizid }) => String(bizid) === senderId)
    if (!session)
      return refreshUnread() // a new conversation: only the server knows its link and name
    const sendtime = formatDate(new Date(), 'yyyy-mm-dd hh:MM:ss')
    Object.assign(session, { sendtime, msgtype: message.ct, msgresume: message.c ?? '', notreadcount: Number(session.notreadcount || 0) + 1 })
  }

  /** For the outbox alone. */
  function setPendingImMessages(messages: OutgoingMessage[]) {
    pendingImMessages.value = messages
    storedMessages.set(messages)
  }

  onChat('chatEnded', () => {
    nextRequest()
    chatMsgList.value = []
    pendingImMessages.value = []
    linkState.value = 'closed'
  })
  onChat('sessionOper', (key) => {
    openSessionKey.value = key
    readOpenSession()
  })

  return {
    tiocomConfig,
    chatMsgList,
    pendingImMessages,
    setPendingImMessages,
    /** Those of an earlier run of the app, or of the user's former login. */
    recallPendingImMessages: () => void (pendingImMessages.value = recordsOf(storedMessages.get())),
    openSessionKey,
    linkState,
    notreadcount: computed(() => chatMsgList.value.reduce((sum, session) => sum + Number(session.notreadcount || 0), 0)),
    /** The URL of an avatar or a picture of the messaging server. */
    resourceUrl: (path?: string) => path ? `${(tiocomConfig.value.res_server ?? '').replace(/\/$/, '')}/${path.replace(/^\//, '')}` : '',
    getConfig,
    getChatMsgList,
    refreshUnread,
    setChatMsgNotreadcount,
    countUnread,
  }
})
