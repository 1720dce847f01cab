import type { Routes } from '../routes'
import { shopperOf } from '../account/shopper'
import { accountsOf } from '../account/wallet'
import { isNewcomer } from '../world'

/** The logged-in shopper: his record and his accounts. */
export const account: Routes = {
  'POST customer/api/info': ({ world }) => {
    const { password: _, payPassword: __, ...record } = shopperOf(world)
    return record
  },
  'GET customer/api/account': ({ world }) => ({ data: accountsOf(world) }),
  'GET customer/api/newStatus': ({ world }) => ({ data: { newUser: isNewcomer(world), newStore: false } }),
  'GET customer/api/message/group/count': () => ({ data: [] }),
}
