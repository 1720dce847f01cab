import { ref, shallowRef } from 'vue'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { isLost } from '@/common/request'
import { recordsOf } from '@/common/utils/records'

/**
 * The records that a block shows, and until the server has responded placeholders, which hold their room. When no response
 * comes, the placeholders stay, and the block offers another try over them.
 */
export function useBlockRows<Row extends object>(ask: () => Promise<(Row | null)[] | null | undefined>, held: Row[] = []) {
  const rows = shallowRef(held)
  /** No response came. */
  const isMissing = ref(false)
  const retryOnReturn = useRetryOnReturn(() => isMissing.value, load)

  async function load() {
    isMissing.value = false
    try {
      rows.value = recordsOf(await ask())
    }
    catch (reason) {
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

/** The name of a placeholder, by which a card knows that it has to draw a grey shape. It is as long as most names. */
export const placeholderName = '空'.repeat(40)

export const placeholders = <Row>(count: unknown, row: Row) => Array.from({ length: Number(count) || 0 }, () => row)
