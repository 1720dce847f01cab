import { computed, ref, watch } from 'vue'
import { needsNoLogin } from '@/common/navigation/no-login-paths'
import { useUserStore } from '@/common/stores/user'
import { ownPagePath } from './own-page'

/**
 * Whether the page around the caller waits for a login: for that of its user, whose login has ended, or for anybody's when
 * an application around the app has started it there. It keeps what was typed, and nobody else may see it. Pages that guests
 * may open are never locked.
 */
export function usePageLock() {
  if (needsNoLogin(ownPagePath()))
    return ref(false)
  const user = useUserStore()
  const owner = ref('')
  watch(() => user.userInfo.userId, id => owner.value ||= id, { immediate: true }) // right after the start it may still be on its way
  return computed(() => user.isGuest() || owner.value !== user.userInfo.userId)
}
