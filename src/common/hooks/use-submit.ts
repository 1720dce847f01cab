import { ref } from 'vue'
import { $t } from '@/common/messages'
import { isLost } from '@/common/request'
import { $toastApp } from '@/common/utils/feedback'
import { useLeaving } from './use-leaving'

/** Reports a network failure: the client shows refusals, but not a missing response. */
export function tellFailure(reason: unknown) {
  if (isLost(reason))
    $toastApp($t('app.lost'))
  else if (reason instanceof Error)
    throw reason
}

/**
 * What a main button sends, once for all taps: `const [save, saving] = useSubmit(async () => { … })`. A failure frees
 * the button. After a success taps count for nothing until the page has had time to leave; a page that `stays` takes
 * the next one at once, and so does one that had nothing to send: `return false`.
 */
export function useSubmit<Args extends unknown[]>(send: (...args: Args) => Promise<unknown>, { stays = false } = {}) {
  const busy = ref(false)
  const { isLeaving, leave } = useLeaving()

  async function submit(...args: Args) {
    if (busy.value || isLeaving())
      return
    busy.value = true
    try {
      const sent = await send(...args)
      if (!stays && sent !== false)
        leave()
    }
    catch (reason) {
      tellFailure(reason)
    }
    finally {
      busy.value = false
    }
  }
  return [submit, busy] as const
}
