// @unocss-include
import type { CouponShareSelection } from './links'
import type { CouponShareRow } from '@/common/api/coupon-codes'
import { reactive, ref, watch } from 'vue'
import { searchShareGoods } from '@/common/api/coupon-codes'
import { useLoad } from '@/common/hooks/use-load'
import { $goTo } from '@/common/navigation'
import { lastOfBurst } from '@/common/utils/last-of-burst'
import { recordsOf } from '@/common/utils/records'
import { goodsKind } from './links'

/** The rows of the code centre, each with the coupon that was chosen for it. */
export function useCodeCentre() {
  const kinds = reactive<(CouponShareRow & { id: string, name: string, icon: string })[]>([
    { id: '1', name: 'advanceShare.邀请注册券码分享', icon: 'i-mingcute-user-add-fill' },
    { id: '2', name: 'advanceShare.全平台优惠券码', icon: 'i-mingcute-coupon-fill' },
    { id: '3', name: 'advanceShare.分类优惠券码', icon: 'i-mingcute-classify-2-fill' },
    { id: '4', name: 'advanceShare.分区优惠券码', icon: 'i-mingcute-shop-fill' },
  ])

  const keyword = ref('')
  const { data: goods, page, load } = useLoad(async () => reactive(recordsOf((await searchShareGoods({ proName: keyword.value })).data)))
  watch(keyword, lastOfBurst(load, 1000))

  function selectCoupon({ type, proId, name, ...code }: CouponShareSelection) {
    const row = type === goodsKind ? goods.value?.find(({ id }) => String(id) === proId) : kinds.find(({ id }) => id === type)
    if (row)
      Object.assign(row, code, { couponName: name })
  }

  const choose = (type: string, proId?: string | number) => $goTo('/pages/advanceShare/selectCoupon', { type, proId }, { selectCoupon })

  return { kinds, keyword, goods, goodsState: page, choose }
}
