import type { Amount } from '@/common/utils/money'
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

/** How long each of two requests may take: somebody may be waiting at a counter. */
const patienceMs = 3000

/** Asks again when the first response is late, lost, or says too little. Nothing when the second one is no better. */
async function readTwice(read: () => Promise<Holdings>, saysEnough: (held: Holdings) => boolean) {
  for (let run = 1; run <= 2; run++) {
    const held = await Promise.race([read().catch(skipToast), wait(patienceMs)])
    if (held && saysEnough(held))
      return held
  }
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
