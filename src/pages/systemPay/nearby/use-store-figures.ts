import type { Ref } from 'vue'
import { onShow } from '@dcloudio/uni-app'
import { ref, watch } from 'vue'
import { getEstimatedRights, previewStorePayment } from '@/common/api/store-pay'
import { useDebounce } from '@/common/hooks/use-debounce'
import { useUserStore } from '@/common/stores'
import { latestOnly } from '@/common/utils/latest-only'

const typingPauseMs = 500

/** Has the server look at an amount once it is typed. Gives the rights that it is expected to earn. */
export function useStoreFigures(storeId: string, amount: Ref<string | undefined>) {
  const estimate = ref(0)
  const nextRequest = latestOnly()

  async function refresh() {
    const money = amount.value
    if (!storeId || !money)
      return
    const isLatest = nextRequest()
    if (!useUserStore().isGuest())
      previewStorePayment({ storeId, money }).catch(() => {})
    const response = await getEstimatedRights({ storeId, money }).catch(() => undefined)
    if (response && isLatest())
      estimate.value = response.data ?? 0
  }

  watch(amount, useDebounce(refresh, typingPauseMs).start)
  onShow(refresh)

  return estimate
}
