import { applyRequestHeaders } from '@/common/request'
import { useShoppingCartStore, useUserStore } from '@/common/stores'

/** Takes a fresh token into use, and resolves with the record of whoever it belongs to. */
export function useLogin() {
  async function login(token: string) {
    uni.setStorageSync('token', token)
    applyRequestHeaders()
    useShoppingCartStore().getCart()
    return useUserStore().getUserInfo()
  }
  return { login }
}
