import type { WalletAccount } from '@/common/api/user'
import { getAccountStrategy } from '@/common/api/wallet'
import { $goTo } from '@/common/utils/navigation'

const isFilled = (record: object | null | undefined) => !!record && Object.keys(record).length > 0

/** Leads to the page of a wallet account, which depends on where the account is kept. */
export async function openAccount({ strategy, isDefault, moneyAll }: WalletAccount) {
  const { data } = await getAccountStrategy({ strategy })
  if (isDefault === 'Y')
    $goTo('/pages/user/wallet/index')
  else if (isFilled(data))
    $goTo('/pages/digitIntegral/index', { id: strategy, moneyAll })
  else
    $goTo('/pages/user/wallet/currency', { id: strategy })
}
