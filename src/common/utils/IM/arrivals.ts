import type { ChatMessage, OutgoingMessage } from '@/common/api/chat'
import { isCode } from '@/common/utils/code'

/**
 * What is left of the user's texts once these messages have come, oldest first. An own message that was not there when a text
 * was written is that text: the one with the same words or, as the server may change them, the first that is on its way.
 * The server takes texts in order, so those before it have failed, unless they still come in their own words.
 */
export function stillMissing(texts: OutgoingMessage[], messages: ChatMessage[]) {
  const ids = messages.map(({ mid }) => String(mid))

  return messages.reduce((left, { touid, ct, c }, index) => {
    const isNewTo = (text: OutgoingMessage) => text.touid === String(touid) && ids.indexOf(text.after ?? '') < index
    const possible = left.filter(text => isNewTo(text) && text.state !== 'waiting' && isCode(ct, text.ct))
    const onTheirWay = possible.filter(({ state }) => state !== 'failed')
    const arrived = [...onTheirWay, ...possible].find(text => text.c === c) ?? onTheirWay[0]
    if (!arrived)
      return left
    const place = left.indexOf(arrived)
    return left.filter(text => text !== arrived).map((text, i) => {
      if (!isNewTo(text))
        return text
      // What has the same words goes below, too, or a history would take it for this message
      return i >= place || text.c === c ? { ...text, after: ids[index] } : { ...text, state: 'failed' }
    })
  }, texts)
}
