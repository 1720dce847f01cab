import { computed, watch } from 'vue'
import { getMemberCode } from '@/common/api/user'
import { useRecord } from '@/common/hooks/use-load'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { useUserStore } from '@/common/stores'

const lifetimeMs = 10 * 60_000

/** The shopper's member code, always a valid one: it is there while they are logged in and its page is on screen. */
export function useMemberCode() {
  const user = useUserStore()
  const isShown = usePageShown()
  const isWanted = computed(() => user.isLogin && isShown.value)
  const { record: code, failure, load } = useRecord<string>(async () => isWanted.value ? getMemberCode() : {}, { dependsOn: isWanted })

  watch(isWanted, (isWanted, _, onEnd) => {
    const timer = isWanted && setInterval(load, lifetimeMs)
    onEnd(() => timer && clearInterval(timer))
  }, { immediate: true })

  return { code, failure }
}
