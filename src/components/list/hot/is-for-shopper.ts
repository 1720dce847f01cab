import type { HotZone } from '../hot-zones/zone-place'
import type { WalletAccount } from '@/common/api/user'

interface Shopper { isLogin: boolean, level?: unknown, accounts: Pick<WalletAccount, 'strategy' | 'money'>[] }

/** Inviting others is for levels above this one. */
const beginner = 1

/** Whether a picture says something to this shopper: no invitations for beginners, and nothing about an empty account. */
export function isForShopper(zones: HotZone[], account: string | undefined, { isLogin, level, accounts }: Shopper) {
  const invites = zones.some(({ link }) => /^\/pages\/invite\/index(?:\?|$)/.test(link?.linkUrl ?? ''))
  if (invites && !(Number(level) > beginner))
    return false
  return !account || (isLogin && accounts.some(({ strategy, money }) => strategy === account && Number(money) > 0))
}
