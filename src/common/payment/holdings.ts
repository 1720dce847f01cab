import type { Amount } from '@/common/utils/money'
import { noResponse } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { useUserStore } from '@/common/stores/user'
import { decimal, isAmount } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'
import { wait } from '@/common/utils/wait'

/** What a user holds, by the names of the places where it stands. */
export type Holdings = Record<string, Amount>

/** What is on the account that pays; on all of them while nobody knows which one that is. */
export async function accountHoldings(strategy?: string): Promise<Holdings> {
  const accounts = recordsOf((await useUserStore().getAccountList()).data)
  return Object.fromEntries(accounts.filter(account => !strategy || account.strategy === strategy).map(({ strategy, money }) => [strategy, money]))
}

/** A response may take this long before another is asked for. After twice as long the payment goes on without it: its user may stand at a counter. */
const patienceMs = 3000

/** Asks again when the first response is late, lost, or says too little, and takes the one that says enough. */
function readTwice(read: () => Promise<Holdings>, saysEnough: (held: Holdings) => boolean) {
  async function ask() {
    const held = await read().catch(skipToast)
    return held && saysEnough(held) ? held : Promise.reject(noResponse)
  }
  const first = ask()
  const second = Promise.race([first, wait(patienceMs)]).then(held => held ?? ask(), ask)
  return Promise.race([first.catch(() => second), second.catch(() => first), wait(2 * patienceMs)]).catch(() => undefined)
}

/**
 * Servers have been seen to refuse what they had carried out. Notes what the user holds right before a request; the result tells after
 * its refusal whether that has fallen, or nothing when it could not be read. A missing amount is not 0, but one that could not be read.
 */
export async function watchHoldings(read: () => Promise<Holdings>) {
  const before = await readTwice(read, held => Object.values(held).some(isAmount)) ?? {}
  const places = Object.keys(before).filter(place => isAmount(before[place]))
  return async () => {
    const now = places.length ? await readTwice(read, held => places.every(place => isAmount(held[place]))) : undefined
    return now && places.some(place => decimal(now[place]).lt(decimal(before[place])))
  }
}
