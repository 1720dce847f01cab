import type { PayMode } from '@/common/api/pay'
import type { WalletAccount } from '@/common/api/user'
import type { Code } from '@/common/utils/code'
import type { Amount } from '@/common/utils/money'
import { decimal, exceeds } from '@/common/utils/money'

/** Which of the shop's ways to pay are offered: understood by the list of them, and by the sheet around it. */
export interface ModeFilter {
  /** "N" leaves out the shop's default. */
  isDefault?: string
  /** Only WeChat. */
  isTrace?: boolean
  /** Only the channels that a phone can pay through. */
  isMobilePay?: boolean
  /** Nothing that is paid later: for a payment without a list, where its user would find what is still to be paid. */
  atOnce?: boolean
  /** Ids of the goods that are paid for, joined by commas. */
  proIds?: string
  /** Kind of the store that is paid; -1 says none. */
  storeType?: Code | number | string
  /** The user's accounts may pay, too; yes when absent. */
  isSystem?: boolean
  /** Accounts that may not pay here, though the shop offers them. */
  hiddenStrategys?: string[]
  /** The only accounts that may pay here: ids of their modes, joined by commas. */
  showSysIds?: string
  /** `showSysIds` holds even when it is empty. */
  filterSys?: boolean
}

/** The modes of the server's list that are shown. */
export function offeredModes(modes: PayMode[], { showSysIds, filterSys, hiddenStrategys = [] }: ModeFilter) {
  const kept = (showSysIds ?? '').split(',')
  return modes.filter(({ id, type, strategy = '' }) =>
    !hiddenStrategys.includes(strategy) && (type !== 'SYS' || !(showSysIds || filterSys) || kept.includes(String(id))))
}

/** Says that an amount is less or more than a mode takes. */
export function brokenLimit(amount: Amount, { minPayMoney, maxPayMoney }: Pick<PayMode, 'minPayMoney' | 'maxPayMoney'>) {
  if (decimal(amount).lt(decimal(minPayMoney)))
    return `最低支付金额为${minPayMoney}`
  if (exceeds(amount, maxPayMoney))
    return `最高支付金额为${maxPayMoney}`
}

/** What is on the account that a mode pays from; nothing for an account that the user does not have. */
export const accountMoney = ({ strategy }: PayMode, accounts: WalletAccount[]) => accounts.find(account => account.strategy === strategy)?.money

/** Whether the response to a changed store type could be another list: "2" and 2 are the same, and no type is no change. */
export function isOtherStoreType(type: Code | number | string | undefined, before: Code | number | string | undefined) {
  return type !== '' && type !== undefined && Number(type) !== Number(before)
}
