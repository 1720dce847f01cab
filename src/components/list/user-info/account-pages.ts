import type { UserInfoOption } from './option'
import type { WalletAccount } from '@/common/api/user'

const pageSize = 4

function inPages<Item>(items: Item[]) {
  return Array.from({ length: Math.ceil(items.length / pageSize) }, (_, page) => items.slice(page * pageSize, (page + 1) * pageSize))
}

/** The accounts that the user box shows, four to a page. */
export function accountPages(accounts: WalletAccount[], { showAccount, accountList, filterZeroAccounts }: UserInfoOption): WalletAccount[][] {
  const shown = accounts.filter(({ strategy, moneyAll }) => !filterZeroAccounts?.includes(strategy) || Number(moneyAll) > 0)
  if (Number(showAccount) === 2)
    return inPages(shown)
  if (Number(showAccount) !== 1)
    return []
  const chosen = (accountList ?? []).flatMap(({ strategy }) => (strategy && shown.find(account => account.strategy === strategy)) || [])
  return (accountList?.length ?? 0) > pageSize ? inPages(chosen) : [chosen]
}
