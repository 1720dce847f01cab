import type { CartLine } from '@/common/api/cart'

type Id = CartLine['id']

/** Debounce: taps that follow each other this closely make one request. */
const sendDelayMs = 400

/**
 * Cart counts that the server has not confirmed yet. Each line has one request in flight at most, and the
 * last count always follows it. A count that fails is dropped: the next load shows the server's.
 */
export function createCountSender(send: (count: number, id: Id) => Promise<unknown>, settled: () => void) {
  const waiting = new Map<Id, number>()
  const timers = new Map<Id, ReturnType<typeof setTimeout>>()
  const running = new Map<Id, Promise<void>>()

  function sendNow(id: Id) {
    clearTimeout(timers.get(id))
    const run = running.get(id) ?? sendLatest(id).finally(() => running.delete(id))
    running.set(id, run)
    return run
  }

  async function sendLatest(id: Id) {
    let failure: unknown
    while (waiting.has(id)) {
      const count = waiting.get(id)!
      failure = await send(count, id).then(() => undefined, reason => reason)
      if (waiting.get(id) === count) // otherwise the user has tapped again meanwhile
        waiting.delete(id)
    }
    settled()
    if (failure)
      throw failure
  }

  return {
    change(id: Id, count: number) {
      waiting.set(id, count)
      clearTimeout(timers.get(id))
      timers.set(id, setTimeout(() => sendNow(id).catch(() => {}), sendDelayMs))
    },
    /** The count that the shopper has chosen, while the server may not know it. */
    chosen: (id: Id) => waiting.get(id),
    /** Sends the pending counts. Rejects when the server doesn't accept them all. */
    flush: async () => void await Promise.all([...waiting.keys()].map(sendNow)),
    forget(isGone: (id: Id) => boolean = () => true) {
      for (const id of [...waiting.keys()].filter(isGone)) {
        waiting.delete(id)
        clearTimeout(timers.get(id))
      }
    },
  }
}
