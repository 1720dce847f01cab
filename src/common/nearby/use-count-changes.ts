import { onScopeDispose, shallowReactive } from 'vue'
import { toastLost } from '@/common/utils/feedback'

const mergeMs = 200

interface Change { count: number, timer?: ReturnType<typeof setTimeout>, sent?: Promise<void> }

/**
 * The counts of a store's cart, which are the server's: quick taps on one goods make one request, and whatever became
 * of it, the cart is read again. A goods takes no tap in between.
 */
export function useCountChanges({ send, reload }: { send: (skuId: string, count: number) => Promise<unknown>, reload: () => Promise<unknown> }) {
  /** By SKU, from the tap until the reload. */
  const changes = shallowReactive(new Map<string, Change>())

  function sendNow(skuId: string, change: Change) {
    clearTimeout(change.timer)
    return change.sent ??= send(skuId, change.count).catch(toastLost).then(reload).then(() => void changes.delete(skuId))
  }

  function change(id: string | number, count: number) {
    const skuId = String(id)
    const former = changes.get(skuId)
    if (former?.sent)
      return
    clearTimeout(former?.timer)
    const wanted: Change = { count }
    wanted.timer = setTimeout(() => sendNow(skuId, wanted), mergeMs)
    changes.set(skuId, wanted)
  }

  /** Sends what is waiting, and resolves when the cart is up to date. */
  const flush = () => Promise.all([...changes].map(([skuId, change]) => sendNow(skuId, change)))
  onScopeDispose(flush)

  return { changes, change, flush }
}
