import type { ChatMessage, OutgoingMessage } from '@/common/api/chat'
import { isCode } from '@/common/utils/code'

/**
 * What is left of the user's texts once these messages have come, oldest first. The server may change the words, so the next
 * own message that was not there before is the one that was sent. Where nobody can tell what was there, the words decide.
 */
export function stillMissing(texts: OutgoingMessage[], messages: ChatMessage[], isHistory: boolean) {
  const ids = messages.map(({ mid }) => String(mid))
  const placeOf = ({ after }: OutgoingMessage) => ids.indexOf(after ?? '')
  const isNext = (text: OutgoingMessage) => !text.isOverdue
    && (isHistory ? text.state !== 'failed' && (text.after === '' || placeOf(text) >= 0) : text.state === 'sent')

  return messages.reduce((left, { touid, ct, c }, index) => {
    const isAbove = (text: OutgoingMessage) => text.touid === String(touid) && placeOf(text) < index
    const possible = left.filter(text => isAbove(text) && text.state !== 'waiting' && isCode(ct, text.ct))
    const alike = possible.filter(text => text.c === c)
    const original = alike.find(({ state }) => state !== 'failed') ?? alike[0] ?? possible.find(isNext)
    if (!original)
      return left
    const writtenBefore = left.slice(0, left.indexOf(original))
    return left.filter(text => text !== original).map((text) => {
      if (!isAbove(text))
        return text
      if (writtenBefore.includes(text))
        return { ...text, isOverdue: true }
      return isHistory && text.after === undefined ? text : { ...text, after: ids[index] }
    })
  }, texts)
}
