import { ref, watch } from 'vue'
import { getMemberCode } from '@/common/api/user'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { skipToast } from '@/common/request/interceptors'
import { useUserStore } from '@/common/stores'

const lifetimeMs = 10 * 60_000

/** The shopper's member code, always a valid one: it is there while they are logged in and its page is on screen. */
export function useMemberCode() {
  const user = useUserStore()
  const isShown = usePageShown()
  const code = ref('')

  watch([() => user.isLogin, isShown], async ([isLogin, isShown], _, onEnd) => {
    let timer: ReturnType<typeof setInterval> | undefined
    let isOver = false
    onEnd(() => {
      isOver = true
      clearInterval(timer)
      code.value = ''
    })
    if (!isLogin || !isShown)
      return

    const renew = async () => {
      const { data } = await getMemberCode()
      if (!isOver)
        code.value = data
    }
    try {
      await renew()
    }
    catch (reason) {
      return skipToast(reason) // the next time that the page is shown is another try
    }
    if (!isOver)
      timer = setInterval(() => renew().catch(skipToast), lifetimeMs)
  }, { immediate: true })

  return code
}
