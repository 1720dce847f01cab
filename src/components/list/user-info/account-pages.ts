import type { UserInfoOption } from './option'
import type { WalletAccount } from '@/common/api/user'
import { isCode } from '@/common/utils/code'
import { recordsOf } from '@/common/utils/records'
import { inPieces } from '../goods-list/columns'

const pageSize = 4

/** The accounts that the user box shows, four to a page. */
export function accountPages(accounts: WalletAccount[], { showAccount, accountList, filterZeroAccounts }: UserInfoOption): WalletAccount[][] {
  const shown = recordsOf(accounts).filter(({ strategy, moneyAll }) => !filterZeroAccounts?.includes(strategy) || Number(moneyAll) > 0)
  if (isCode(showAccount, 2))
    return inPieces(shown, pageSize)
  if (!isCode(showAccount, 1))
    return []
  const choices = recordsOf(accountList)
  const chosen = choices.flatMap(({ strategy }) => (strategy && shown.find(account => account.strategy === strategy)) || [])
  return choices.length > pageSize ? inPieces(chosen, pageSize) : [chosen]
}
