import { ref, shallowRef } from 'vue'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { isLost } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { recordsOf } from '@/common/utils/records'

/**
 * The records that a block shows. Until the server has responded, `standIns` hold their room: cards draw a record without
 * an id as a grey shape of their size.
 */
export function useBlockRows<Row extends object>(ask: () => Promise<(Row | null)[] | null | undefined>, standIns: Row[] = []) {
  const rows = shallowRef(standIns)
  /** No response came. */
  const isMissing = ref(false)
  const retryOnReturn = useRetryOnReturn(load)

  async function load() {
    isMissing.value = false
    try {
      rows.value = recordsOf(await ask())
    }
    catch (reason) {
      skipToast(reason) // nobody has asked for it
      retryOnReturn(reason)
      isMissing.value = isLost(reason)
      if (!isMissing.value)
        rows.value = []
      if (reason instanceof Error)
        console.error(reason)
    }
  }

  load()
  return { rows, isMissing, load }
}

/** Several of one stand-in. */
export const standIns = <Row>(count: unknown, row: Row) => Array.from({ length: Number(count) || 0 }, () => row)

/** As long as most names. */
export const standInName = '空'.repeat(40)
