import type { BrandOrder } from '@/common/api/partner-brands'
import { onScopeDispose, watch } from 'vue'
import { brandOrderOperations, getBrandUserInfos } from '@/common/api/partner-brands'
import { useLoad, useRecord } from '@/common/hooks/use-load'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { hasStatus } from './order'

const refreshMs = 10_000

/** A partner's order. It is read whenever its page is shown, and again and again while it waits to be served. */
export function useBrandOrder(orderNo?: string, kind?: string) {
  const operations = kind === 'PLANE_PAY' ? undefined : brandOrderOperations(kind) // flights have no such page
  const isShown = usePageShown()

  const { data: order, page, failure, isLoading, load } = useLoad(async (): Promise<BrandOrder | undefined> =>
    (await operations?.getOrderInfo({ orderNo }))?.data?.orderInfo ?? order.value, { when: 'shown' })

  const { record: brand, load: loadBrand } = useRecord(() => getBrandUserInfos(order.value!.moduleKey!), { when: 'asked' })
  watch(() => isShown.value && order.value?.moduleKey, isKnown => isKnown && loadBrand())

  // The timer runs only between a response and the next request, so there is never a second one
  let timer: ReturnType<typeof setTimeout> | undefined
  watch(() => isShown.value && !isLoading.value && !failure.value && hasStatus(order.value, 1), (isWaiting) => {
    clearTimeout(timer)
    if (isWaiting)
      timer = setTimeout(load, refreshMs)
  }, { flush: 'sync' })
  onScopeDispose(() => clearTimeout(timer))

  return { order, brand, page }
}
