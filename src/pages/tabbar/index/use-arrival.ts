import { onLoad, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { useInitStore } from '@/common/stores'
import { decodePageQuery } from '@/common/utils/query'

interface HomeQuery { outsideOrderId?: string, couponShareCode?: string, salt?: string }

/** What a link to the home page can carry, and which item of the tab bar it marks. */
export function useArrival() {
  const init = useInitStore()
  /** This is the app of one store. */
  const storeMode = !!uni.getStorageSync('storeId')
  /** An order paid outside the app, whose reward waits for somebody to own it. */
  const outsideOrderId = ref('')

  onLoad((raw) => {
    const query = decodePageQuery<HomeQuery>(raw)
    outsideOrderId.value = query.outsideOrderId ?? ''
    if (query.couponShareCode)
      uni.setStorageSync('couponShare', { salt: query.salt, couponShareCode: query.couponShareCode })
  })

  onShow(() => {
    const kept = Number(uni.getStorageSync('tabbarPageIndex'))
    uni.removeStorageSync('tabbarPageIndex')
    init.setTabbarPageIndex(kept || Math.max(0, init.hasTabbarPage('home')))
  })

  return { storeMode, outsideOrderId }
}
