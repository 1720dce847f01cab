import type { ImClient } from './client'
import type { ChatMessage, Conversation, OutgoingMessage } from '@/common/api/chat'
import { contentTypes } from '@/common/api/chat'
import { stored } from '@/common/storage'
import { useIMStore } from '@/common/stores/IM'
import { arrivedUnseen, keyOf, stillMissing } from './arrivals'
import { onChat } from './session'

/** What is sent comes back at once. After this, it is looked for in the history. */
const echoMs = 5000
/** What is missing this much later was not sent. A dead connection is noticed before. */
const searchMs = 10_000

/** Keeps what the user has said until the server gives it back as a message. It is sent once: only the user sends it again. */
export class Outbox {
  /** The last message of each conversation, by the other party; empty for a conversation without any. */
  private last: Record<string, string | undefined> = {}
  /** The messages that texts have become. The server may deliver one late that a history had before. */
  private readonly taken = new Set<string>()
  /** The other party whose history was asked for last. */
  private askedFor = ''
  private echoTimer?: ReturnType<typeof setTimeout>

  constructor(private readonly client: ImClient) {
    onChat('chatEnded', () => this.last = {})
  }

  say({ chatlinkid, otherId }: Conversation, c: string, ct = contentTypes.text) {
    if (!stored.token.get())
      return // it would be sent as the next user's
    if (!c.trim())
      return this.client.send('WxFriendChatReq', { chatlinkid, c }) // the server says what is wrong with it
    useIMStore().recallPendingImMessages()
    this.messages = [...this.messages, { mid: `own-${Math.random()}`, chatlinkid, touid: otherId, after: this.last[otherId], ct, c, state: 'waiting' }]
    this.flush()
  }

  /** Says whether it was still here: it may have arrived after all. */
  remove({ mid }: OutgoingMessage) {
    useIMStore().recallPendingImMessages()
    const { length } = this.messages
    this.messages = this.messages.filter(message => message.mid !== mid)
    return this.messages.length < length
  }

  askHistory({ chatlinkid, otherId }: Conversation) {
    this.askedFor = otherId
    this.client.send('WxFriendMsgReq', { chatlinkid, startmid: '' })
  }

  /** A new connection is ready. */
  connected() {
    useIMStore().recallPendingImMessages()
    this.disconnected() // an earlier run of the app may have sent something
    this.lookFor('lost')
    this.flush()
  }

  disconnected() {
    this.update(({ state }) => state !== 'waiting' && state !== 'failed', { state: 'lost' })
  }

  /** The server has sent a history, oldest first, or one message that is new. */
  received(messages: ChatMessage[], isHistory = false) {
    if (!isHistory && this.taken.has(keyOf(messages[0])))
      return
    const newest = messages[messages.length - 1]
    const parties = newest ? [newest.uid, newest.touid].map(String) : [this.askedFor] // an empty history does not say whose it is
    const last = newest ? String(newest.mid) : this.last[this.askedFor] ?? ''
    const isHere = ({ touid }: OutgoingMessage) => parties.includes(touid)
    parties.forEach(id => this.last[id] = last)
    if (isHistory) {
      const arrived = arrivedUnseen(this.messages.filter(isHere), messages, this.taken)
      if (arrived.length)
        this.messages = this.messages.filter(text => !arrived.includes(text))
      this.update(text => isHere(text) && text.after === undefined, { after: last }) // the first that comes
    }
    const missing = stillMissing(this.messages, messages, this.taken, isHistory)
    if (missing !== this.messages)
      this.messages = missing
    if (isHistory)
      this.update(text => isHere(text) && text.state === 'lost', { state: 'failed' })
  }

  /** The server does not say what it has refused. It takes texts in order, so it was the first on its way, unless that still comes. */
  refused() {
    const first = this.messages.find(({ state }) => state === 'sent')
    this.update(text => text === first, { state: 'failed' })
  }

  private get messages() {
    return useIMStore().pendingImMessages
  }

  private set messages(messages) {
    useIMStore().setPendingImMessages(messages)
  }

  private update(isMeant: (message: OutgoingMessage) => boolean, change: Partial<OutgoingMessage>) {
    if (this.messages.some(isMeant))
      this.messages = this.messages.map(one => isMeant(one) ? { ...one, ...change } : one)
  }

  private flush() {
    const waiting = this.messages.filter(({ state }) => state === 'waiting')
    if (!waiting.length || !this.client.isReady)
      return
    this.update(({ state }) => state === 'waiting', { state: 'sent' })
    waiting.forEach(({ chatlinkid, ct, c }) => this.client.send('WxFriendChatReq', { chatlinkid, [ct === contentTypes.card ? 'thirdJson' : 'c']: c }))
    this.echoTimer ??= setTimeout(() => {
      this.echoTimer = undefined
      if (this.lookFor('sent'))
        this.client.expectResponse()
    }, echoMs)
  }

  /** The search ends, whether a history comes or not. Says whether there was something to look for. */
  private lookFor(lookedFor: 'sent' | 'lost') {
    const missing = this.messages.filter(({ state }) => state === lookedFor)
    new Map(missing.map(({ chatlinkid, touid }) => [chatlinkid, touid])).forEach((otherId, chatlinkid) => this.askHistory({ chatlinkid, otherId }))
    setTimeout(() => this.update(({ mid, state }) => state === lookedFor && missing.some(one => one.mid === mid), { state: 'failed' }), searchMs)
    return missing.length > 0
  }
}
