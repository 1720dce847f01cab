import type { ImClient } from './client'
import type { ChatMessage, Conversation, OutgoingMessage } from '@/common/api/chat'
import { contentTypes } from '@/common/api/chat'
import { stored } from '@/common/storage'
import { useIMStore } from '@/common/stores/IM'
import { isCode } from '@/common/utils/code'
import { parseDate } from '@/common/utils/date'

type State = OutgoingMessage['state']

/** What is sent comes back at once. After this, the history is asked whether the server has it. */
const echoMs = 5000
/** A connection over which that history does not come either is dead, though nothing else may tell. */
const probeMs = 10_000
/** The same for a new connection, which may be slow. */
const newConnectionMs = 30_000
/** What the clocks of the phone and the server may differ by. */
const clockErrorMs = 5 * 60_000

/** The message of ours that the server gives back, if it is one. What it gives back at once it may have changed a little. */
function originalOf({ touid, ct, c, t }: ChatMessage, sent: OutgoingMessage[], isHistory: boolean) {
  const alike = sent.filter(message => message.touid === String(touid) && isCode(ct, message.ct))
  return isHistory
    ? alike.find(message => message.c === c && parseDate(t).getTime() > message.t - clockErrorMs)
    : alike.find(message => message.c === c) ?? alike.find(({ state }) => state === 'sent')
}

/**
 * Keeps what the user has said until the server gives it back as a message. What was lost with its connection is sent again:
 * but the server may have got it, so the histories are asked first. What was said later waits for that, and the order stays.
 */
export class Outbox {
  /** The server's messages that were looked at: each stands for one of ours at most. */
  private readonly known = new Set<string>()
  private awaitedHistories = 0
  private echoTimer?: ReturnType<typeof setTimeout>
  private probeTimer?: ReturnType<typeof setTimeout>

  constructor(private readonly client: ImClient) {}

  say({ chatlinkid, otherId }: Conversation, c: string, ct = contentTypes.text) {
    if (!stored.token.get())
      return // it would be sent as the next user's
    if (!c.trim())
      return this.client.send('WxFriendChatReq', { chatlinkid, c }) // the server says what is wrong with it
    useIMStore().recallPendingImMessages()
    const t = Date.now()
    this.messages = [...this.messages, { mid: `${t}-${Math.random()}`, chatlinkid, touid: otherId, t, ct, c, state: 'waiting' }]
    this.flush()
  }

  /** Tries one again that the server did not take. */
  repeat({ mid, chatlinkid, touid, c, ct }: OutgoingMessage) {
    this.messages = this.messages.filter(message => message.mid !== mid)
    this.say({ chatlinkid, otherId: touid }, c, ct)
  }

  askHistory(chatlinkid: string) {
    if (this.client.isReady)
      this.awaitedHistories++
    this.client.send('WxFriendMsgReq', { chatlinkid, startmid: '' })
  }

  /** Asks for a history that has to come, or the connection is replaced. */
  probe(chatlinkid: string, patienceMs = probeMs) {
    this.askHistory(chatlinkid)
    clearTimeout(this.probeTimer)
    if (this.client.isReady)
      this.probeTimer = setTimeout(() => this.client.reconnect(), patienceMs)
  }

  /** A new connection is ready. */
  connected() {
    useIMStore().recallPendingImMessages()
    this.disconnected() // an earlier run of the app may have sent something
    this.askAbout('lost', newConnectionMs)
    this.flush()
  }

  disconnected() {
    clearTimeout(this.echoTimer)
    clearTimeout(this.probeTimer)
    this.echoTimer = undefined
    this.awaitedHistories = 0
    this.move('lost', 'sent', 'missed')
  }

  /** The server has sent these, of whatever conversation. */
  received(messages: ChatMessage[], isHistory = false) {
    for (const message of messages) {
      const isNew = !this.known.has(String(message.mid))
      this.known.add(String(message.mid))
      const original = isNew && originalOf(message, this.in('sent', 'missed', 'lost', 'refused'), isHistory)
      if (original)
        this.messages = this.messages.filter(one => one !== original)
    }
    if (!this.in('sent').length) {
      clearTimeout(this.echoTimer)
      this.echoTimer = undefined
    }
  }

  /** A history may be empty, and never says whose it is. So once all have come, what none of them has did not arrive. */
  historyCame() {
    this.awaitedHistories = Math.max(0, this.awaitedHistories - 1)
    if (this.awaitedHistories)
      return
    clearTimeout(this.probeTimer)
    this.move('refused', 'missed')
    this.move('waiting', 'lost')
    this.flush()
  }

  private get messages() {
    return useIMStore().pendingImMessages
  }

  private set messages(messages) {
    useIMStore().setPendingImMessages(messages)
  }

  private in(...states: State[]) {
    return this.messages.filter(({ state }) => states.includes(state))
  }

  private move(to: State, ...from: State[]) {
    if (this.in(...from).length)
      this.messages = this.messages.map(message => from.includes(message.state) ? { ...message, state: to } : message)
  }

  private flush() {
    const waiting = this.in('waiting')
    if (!waiting.length || !this.client.isReady || this.in('lost').length)
      return
    this.move('sent', 'waiting')
    waiting.forEach(({ chatlinkid, ct, c }) => this.client.send('WxFriendChatReq', { chatlinkid, [ct === contentTypes.card ? 'thirdJson' : 'c']: c }))
    this.echoTimer ??= setTimeout(() => {
      this.echoTimer = undefined
      this.move('missed', 'sent')
      this.askAbout('missed')
    }, echoMs)
  }

  private askAbout(state: State, patienceMs?: number) {
    new Set(this.in(state).map(({ chatlinkid }) => chatlinkid)).forEach(chatlinkid => this.probe(chatlinkid, patienceMs))
  }
}
