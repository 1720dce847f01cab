import type { Amount } from '@/common/utils/money'
import { skipToast } from '@/common/request/interceptors'
import { useUserStore } from '@/common/stores/user'
import { decimal } from '@/common/utils/money'
import { recordsOf } from '@/common/utils/records'

/** What a user holds, by the names of the places where it stands. */
export type Holdings = Record<string, Amount>

/** What is on the account that pays; on all of them while nobody knows which one that is. */
export async function accountHoldings(strategy?: string): Promise<Holdings> {
  const accounts = recordsOf((await useUserStore().getAccountList()).data)
  return Object.fromEntries(accounts.filter(account => !strategy || account.strategy === strategy).map(({ strategy, money }) => [strategy, money]))
}

/**
 * Servers have been seen to refuse what they had carried out. Notes what the user holds right before a request; the result tells after
 * its refusal whether that has fallen, or nothing when it could not be read.
 */
export async function watchHoldings(read: () => Promise<Holdings>) {
  const before = await read().catch(skipToast)
  return async () => {
    const now = before && await read().catch(skipToast)
    return now && Object.keys(before).some(place => decimal(now[place]).lt(decimal(before[place])))
  }
}
