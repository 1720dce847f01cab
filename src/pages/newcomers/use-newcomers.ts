import { computed, ref, watch } from 'vue'
import { getCouponGoodsPage, getNewcomerGoods } from '@/common/api/newcomers'
import { usePagingList } from '@/common/hooks/paging'
import { useLoad } from '@/common/hooks/use-load'
import { usePageQuery } from '@/common/hooks/use-page-query'
import { recordsOf } from '@/common/utils/records'

/** A zone's goods and coupons, and the goods of the chosen coupon. A zone that lacks either has nothing to show. */
export function useNewcomers() {
  // The shop's links name the zone in place of a title
  const { pageTitle: subareaId } = usePageQuery<{ pageTitle: string }>()

  const { data: zone, page } = useLoad(async () => {
    const found = subareaId ? (await getNewcomerGoods({ subareaId })).data : undefined
    const [goods, coupons] = [recordsOf(found?.product?.rows), recordsOf(found?.coupons)]
    return goods.length && coupons.length ? { goods, coupons } : undefined
  })

  const tapped = ref<string>()
  const couponCode = computed(() => tapped.value ?? zone.value?.coupons[0].couponCode)
  const couponGoods = usePagingList({ api: getCouponGoodsPage, option: { params: () => ({ couponCode: couponCode.value }) } })
  watch(couponCode, couponGoods.handleReset)

  return { zone, page, couponCode, choose: (code: string) => tapped.value = code, couponGoods }
}
