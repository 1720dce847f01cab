import type { WalletAccount } from '@/common/api/user'
import { formatMoney, missingAmount } from '@/common/utils/money'

/** What an account holds, as it is shown: the default one holds money, the others points and the like. */
export const balanceOf = ({ isDefault, moneyAll }: WalletAccount) => isDefault === 'Y' ? formatMoney(moneyAll) : String(moneyAll ?? missingAmount)
