import type { WalletAccount } from '@/common/api/user'
import type { Amount } from '@/common/utils/money'
import { noResponse } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { useUserStore } from '@/common/stores/user'
import { decimal, isAmount, isSome } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'
import { wait } from '@/common/utils/wait'

/** What a user holds, by the names of the places where it stands. */
export type Holdings = Record<string, Amount>

/** A response may take this long before another is asked for. After twice as long the payment goes on without it: its user may stand at a counter. */
const patienceMs = 3000

/** Where there is something that can fall. */
const placesOf = (held: Holdings = {}) => Object.keys(held).filter(place => isSome(held[place]))

/** Asks again when the first response is late, lost, or lacks one of these places, and takes the one that has them all. */
function readTwice(read: () => Promise<Holdings>, places: string[]) {
  async function ask() {
    const held = await read().catch(skipToast)
    return held && places.every(place => isAmount(held[place])) ? held : Promise.reject(noResponse)
  }
  const first = ask()
  const second = Promise.race([first, wait(patienceMs)]).then(held => held ?? ask(), ask)
  return Promise.race([first.catch(() => second), second.catch(() => first), wait(2 * patienceMs)]).catch(() => undefined)
}

/**
 * Servers have been seen to refuse what they had carried out. Notes what the user holds right before a request; the result tells after
 * its refusal whether that has fallen, or nothing when it could not be read. A missing amount is none, unless one was known just before.
 */
export async function watchHoldings(read: () => Promise<Holdings>, known: Holdings | undefined) {
  const expected = placesOf(known)
  const before = await readTwice(read, expected) ?? (expected.length ? undefined : known) // what was empty a moment ago still is
  const places = placesOf(before)
  return async () => {
    const now = places.length ? await readTwice(read, places) : before
    return now && places.some(place => decimal(now[place]).lt(decimal(before![place])))
  }
}

/** Watches the account that pays; all of them while nobody knows which one that is. */
export function watchAccounts(strategy?: string) {
  const user = useUserStore()
  const held = (accounts: WalletAccount[]): Holdings =>
    Object.fromEntries(recordsOf(accounts).filter(account => !strategy || account.strategy === strategy).map(({ strategy, money }) => [strategy, money]))
  const known = user.accountList.length ? held(user.accountList) : undefined // the list may never have come
  return watchHoldings(async () => held((await user.getAccountList()).data), known)
}
