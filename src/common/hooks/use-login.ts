import { stored } from '@/common/storage'
import { useShoppingCartStore, useUserStore } from '@/common/stores'
import { emitChat } from '@/common/utils/IM/session'

/** Takes a fresh token into use, and resolves with the record of its user. */
export function useLogin() {
  async function login(token: string) {
    const former = stored.token.get()
    if (former && former !== token)
      emitChat('chatEnded') // no logout has ended the former login's chat
    stored.token.set(token)
    useShoppingCartStore().getCart()
    return useUserStore().getUserInfo()
  }
  return { login }
}
