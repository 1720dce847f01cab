import { stored } from '@/common/storage'
import { useShoppingCartStore, useUserStore } from '@/common/stores'

/** Takes a fresh token into use, and resolves with the record of its user. A login whose place it takes ends first. */
export function useLogin() {
  async function login(token: string) {
    const user = useUserStore()
    if (![undefined, token].includes(stored.token.get()))
      user.endLogin()
    stored.token.set(token)
    useShoppingCartStore().getCart()
    return user.getUserInfo()
  }
  return { login }
}
