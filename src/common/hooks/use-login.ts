import { stored } from '@/common/storage'
import { useShoppingCartStore, useUserStore } from '@/common/stores'

/** Takes a fresh token into use, and resolves with the record of whoever it belongs to. */
export function useLogin() {
  async function login(token: string) {
    stored.token.set(token)
    useShoppingCartStore().getCart()
    return useUserStore().getUserInfo()
  }
  return { login }
}
