import { watch } from 'vue'
import { useUserStore } from '@/common/stores/user'

/** Loads again what has failed, once somebody has logged in: it may have failed for want of that. */
export function retryAfterLogin(hasFailed: () => boolean, load: () => unknown) {
  const user = useUserStore()
  watch(() => user.isLogin, isLogin => isLogin && hasFailed() && load())
}
