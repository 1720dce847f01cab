import type { WalletAccount } from '@/common/api/user'
import { figure } from '@/common/utils/figures'
import { formatMoney } from '@/common/utils/money'

/** What an account holds, as it is shown: the default one holds money, the others points and the like. */
export const balanceOf = ({ isDefault, moneyAll }: WalletAccount) => isDefault === 'Y' ? formatMoney(moneyAll ?? 0) : figure(moneyAll)
