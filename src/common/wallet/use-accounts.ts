import { useLoad } from '@/common/hooks/use-load'
import { useUserStore } from '@/common/stores/user'
import { missingAmount } from '@/common/utils/money'
import { withQuery } from '@/common/utils/query'

/** The user's accounts by their strategy codes, read again whenever the page is shown. */
export function useAccounts() {
  const user = useUserStore()
  const { data: response, page, load } = useLoad(user.getAccountList, { when: 'shown' })

  const accountOf = (strategy?: string | null) => strategy ? user.accountList.find(account => account.strategy === strategy) : undefined

  /** An account that the user lacks holds 0. While the server has not said so, the amount is unknown. */
  function amountOf(strategy?: string | null, part: 'money' | 'frozenMoney' = 'money') {
    return response.value || user.accountList.length ? accountOf(strategy)?.[part] ?? 0 : undefined
  }

  const shownAmountOf: (...asked: Parameters<typeof amountOf>) => number | string = (...asked) => amountOf(...asked) ?? missingAmount

  return { accountOf, amountOf, shownAmountOf, accountsPage: page, loadAccounts: load }
}

/** The page of an account's records, filtered by category unless `byDate`. */
export function recordsPage(strategy: string | undefined, { frozen = false, byDate = false } = {}) {
  return withQuery('/pages/user/wallet/details', { id: strategy ?? '', type: byDate ? 'Y' : 'N', isFrozen: frozen ? '1' : '0' })
}
