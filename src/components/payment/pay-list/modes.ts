import type { PayMode } from '@/common/api/pay'
import type { WalletAccount } from '@/common/api/user'
import type { Code } from '@/common/utils/code'

export interface ModeFilter {
  /** The only accounts that may pay here: ids of their modes, joined by commas. */
  showSysIds?: string
  /** `showSysIds` holds even when it is empty. */
  filterSys?: boolean
}

/** The modes of the server's list that are shown. */
export function offeredModes(modes: PayMode[], { showSysIds, filterSys }: ModeFilter) {
  const kept = (showSysIds ?? '').split(',')
  return modes.filter(({ id, type }) => type !== 'SYS' || !(showSysIds || filterSys) || kept.includes(String(id)))
}

/** What is on the account that a mode pays from; nothing for an account that the user does not have. */
export const accountMoney = ({ strategy }: PayMode, accounts: WalletAccount[]) => accounts.find(account => account.strategy === strategy)?.money

/** Whether the response to a changed store type could be another list: "2" and 2 are the same, and no type is no change. */
export function isOtherStoreType(type: Code | number | string | undefined, before: Code | number | string | undefined) {
  return type !== '' && type !== undefined && Number(type) !== Number(before)
}
