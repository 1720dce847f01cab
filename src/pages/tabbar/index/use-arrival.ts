import { onLoad, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { keepCouponShare } from '@/common/coupon-share'
import { stored } from '@/common/storage'
import { useInitStore } from '@/common/stores'
import { decodePageQuery } from '@/common/utils/query'

interface HomeQuery { outsideOrderId?: string, couponShareCode?: string, salt?: string }

/** What a link to the home page can carry, and which item of the tab bar it marks. */
export function useArrival() {
  const init = useInitStore()
  /** This is the app of one store. */
  const storeMode = !!stored.storeId.get()
  /** An order paid outside the app, whose reward waits for somebody to own it. */
  const outsideOrderId = ref('')

  onLoad((raw) => {
    const query = decodePageQuery<HomeQuery>(raw)
    outsideOrderId.value = query.outsideOrderId ?? ''
    keepCouponShare(query)
  })

  onShow(() => {
    const kept = Number(stored.tabbarPageIndex.get())
    stored.tabbarPageIndex.remove()
    init.setTabbarPageIndex(kept || Math.max(0, init.hasTabbarPage('home')))
  })

  return { storeMode, outsideOrderId }
}
