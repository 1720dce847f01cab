import type { ChatMessage } from '@/common/api/chat'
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
