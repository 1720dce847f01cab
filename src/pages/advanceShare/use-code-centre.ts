// @unocss-include
import type { CouponShareSelection } from './links'
import type { CouponShareRow } from '@/common/api/coupon-codes'
import { computed, reactive, ref, watch } from 'vue'
import { searchShareGoods } from '@/common/api/coupon-codes'
import { useLoad } from '@/common/hooks/use-load'
import { $goTo } from '@/common/navigation'
import { recordsOf } from '@/common/utils/records'
import { throttle } from '@/common/utils/throttle'
import { goodsKind } from './links'

const searchPauseMs = 1000

/** The rows of the code centre, each with the coupon that was chosen for it. */
export function useCodeCentre() {
  const kinds = reactive<(CouponShareRow & { id: string, name: string, icon: string })[]>([
    { id: '1', name: 'advanceShare.邀请注册券码分享', icon: 'i-mingcute-user-add-fill' },
    { id: '2', name: 'advanceShare.全平台优惠券码', icon: 'i-mingcute-coupon-fill' },
    { id: '3', name: 'advanceShare.分类优惠券码', icon: 'i-mingcute-classify-2-fill' },
    { id: '4', name: 'advanceShare.分区优惠券码', icon: 'i-mingcute-shop-fill' },
  ])

  const keyword = ref('')
  const { data: found, page, load } = useLoad(async () => recordsOf((await searchShareGoods({ proName: keyword.value })).data))
  watch(keyword, throttle(load, searchPauseMs))

  /** By goods id, until the user searches anew. Kept beside the rows: the search for the last letter may come back after a choice. */
  const goodsCodes = ref<Record<string, CouponShareRow>>({})
  watch(keyword, () => goodsCodes.value = {})
  const goods = computed(() => found.value?.map(item => ({ ...item, ...goodsCodes.value[item.id] })))

  function selectCoupon({ type, proId, name, ...code }: CouponShareSelection) {
    const row = { ...code, couponName: name }
    if (type === goodsKind)
      goodsCodes.value[proId] = row
    else
      Object.assign(kinds.find(({ id }) => id === type) ?? {}, row)
  }

  const choose = (type: string, proId?: string | number) => $goTo('/pages/advanceShare/selectCoupon', { type, proId }, { selectCoupon })

  return { kinds, keyword, goods, goodsState: page, choose }
}
