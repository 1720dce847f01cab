import type { WalletAccount } from '@/common/api/user'
import { getAccountStrategy } from '@/common/api/wallet'
import { $goTo } from '@/common/navigation'
import { toastLost } from '@/common/utils/feedback'

const isFilled = (record: object | null | undefined) => !!record && Object.keys(record).length > 0

const pages = { wallet: '/pages/user/wallet/index', points: '/pages/digitIntegral/index', currency: '/pages/user/wallet/currency' } as const

/** Leads to the page of a wallet account, which depends on where the account is kept. */
export async function openAccount({ strategy, isDefault, moneyAll }: WalletAccount) {
  const response = await getAccountStrategy({ strategy }, { isLoading: true }).catch(toastLost)
  if (!response)
    return
  if (isDefault === 'Y')
    $goTo(pages.wallet)
  else if (isFilled(response.data))
    $goTo(pages.points, { id: strategy, moneyAll })
  else
    $goTo(pages.currency, { id: strategy })
}
