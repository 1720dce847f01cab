import type { WalletAccount } from '@/common/api/user'
import { getAccountStrategy } from '@/common/api/wallet'
import { $goTo } from '@/common/navigation'

const isFilled = (record: object | null | undefined) => !!record && Object.keys(record).length > 0

const pages = { wallet: '/pages/user/wallet/index', points: '/pages/digitIntegral/index', currency: '/pages/user/wallet/currency' } as const

/** Leads to the page of a wallet account, which depends on where the account is kept. */
export async function openAccount({ strategy, isDefault, moneyAll }: WalletAccount) {
  const { data } = await getAccountStrategy({ strategy })
  if (isDefault === 'Y')
    $goTo(pages.wallet)
  else if (isFilled(data))
    $goTo(pages.points, { id: strategy, moneyAll })
  else
    $goTo(pages.currency, { id: strategy })
}
