import type { ChatMessage, OutgoingMessage } from '@/common/api/chat'
import { isCode } from '@/common/utils/code'

/** Ids may be counted anew in each conversation. */
export const keyOf = ({ touid, mid }: ChatMessage) => `${touid}-${mid}`

/**
 * What is left of the user's texts once these messages have come, oldest first. An own message that was not there when a text
 * was written is that text: the one with the same words or, as the server may change them, the first that is on its way.
 * The server takes texts in order, so those before it have failed, unless they still come in their own words.
 * A message is one text at most: `taken` holds those that were. A history has nothing new to a text whose place it does not show.
 */
export function stillMissing(texts: OutgoingMessage[], messages: ChatMessage[], taken: Set<string>, isHistory: boolean) {
  const ids = messages.map(({ mid }) => String(mid))

  return messages.reduce((left, message, index) => {
    const { touid, ct, c } = message
    if (taken.has(keyOf(message)))
      return left
    const isNewTo = (text: OutgoingMessage) => text.touid === String(touid) && (!isHistory || !text.after || ids.slice(0, index).includes(text.after))
    const possible = left.filter(text => isNewTo(text) && text.state !== 'waiting' && isCode(ct, text.ct))
    const onTheirWay = possible.filter(({ state }) => state !== 'failed')
    const arrived = [...onTheirWay, ...possible].find(text => text.c === c) ?? onTheirWay[0]
    if (!arrived)
      return left
    taken.add(keyOf(message))
    const place = left.indexOf(arrived)
    return left.filter(text => text !== arrived).map((text, i) => {
      if (!isNewTo(text))
        return text
      // What has the same words goes below, too, or a history would take it for this message
      return i >= place || text.c === c ? { ...text, after: ids[index] } : { ...text, state: 'failed' }
    })
  }, texts)
}

/**
 * Those of a conversation's lost texts that have arrived, though its history does not show where they were written: nothing was known of
 * it then, or it has moved on. Their words are among the last that the user has said there.
 */
export function arrivedUnseen(texts: OutgoingMessage[], history: ChatMessage[], taken: Set<string>) {
  const isShown = (id?: string) => id === '' || history.some(({ mid }) => String(mid) === id)
  const lost = texts.filter(({ after, state }) => !isShown(after) && ['lost', 'failed'].includes(state))
  const isFree = (message: ChatMessage) => !taken.has(keyOf(message))
  const said = history.filter(message => isFree(message) && lost.some(({ touid }) => touid === String(message.touid))).slice(-lost.length)

  return lost.filter((text) => {
    const message = said.find(message => isFree(message) && message.c === text.c && isCode(message.ct, text.ct))
    if (message)
      taken.add(keyOf(message))
    return !!message
  })
}
