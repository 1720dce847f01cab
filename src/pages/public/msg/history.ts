import type { ChatMessage, OutgoingMessage } from '@/common/api/chat'
import { withCodes } from '@/common/utils/code'
import { parseDate } from '@/common/utils/date'

const timeOf = ({ t }: ChatMessage) => parseDate(t).getTime()

/**
 * The messages on screen with those of a history, each once, oldest first. Messages of the same moment keep the history's
 * order. A known message stays the object that it is, so that it is not drawn again.
 */
export function mergeHistory(shown: ChatMessage[], history: ChatMessage[]) {
  const byId = new Map([...history, ...shown].map(message => [String(message.mid), message]))
  return [...byId.values()].sort((a, b) => timeOf(a) - timeOf(b))
}

export interface Row {
  message: ChatMessage
  /** What the message is made of, if the server has not given it back yet. */
  text?: OutgoingMessage
}

/** The conversation with what the user has said in it, each text where it was written. */
export function withOutgoing(messages: ChatMessage[], outgoing: OutgoingMessage[], ownId: string): Row[] {
  const avatar = messages.find(({ uid }) => String(uid) === ownId)?.avatar
  const texts = outgoing.map(text => ({ text, message: withCodes<ChatMessage>({ ...text, uid: ownId, avatar, t: 0 }) }))
  const known = new Set(messages.map(({ mid }) => String(mid)))
  return [
    ...texts.filter(({ text: { after } }) => after !== undefined && !known.has(after)), // older than what the server has given
    ...messages.flatMap(message => [{ message }, ...texts.filter(({ text }) => text.after === String(message.mid))]),
    ...texts.filter(({ text }) => text.after === undefined),
  ]
}
