import type { FootprintRecord } from '@/common/api/collections'
import { onShow } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { clearFootprints, deleteFootprint, getFootprintList } from '@/common/api/collections'
import { usePagingList } from '@/common/hooks/paging'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $showModal } from '@/common/utils/feedback'
import { recordsOf } from '@/common/utils/records'

/** The goods of each heading, in the order in which they came. */
function groupByTime(footprints: FootprintRecord[]) {
  const groups = new Map<string, NonNullable<FootprintRecord['product']>[]>()
  for (const { createTime, product } of recordsOf(footprints)) {
    if (product)
      groups.set(createTime, [...groups.get(createTime) ?? [], product])
  }
  return [...groups].map(([createTime, goodsList]) => ({ createTime, goodsList }))
}

export function useFootprints() {
  const paging = usePagingList({ api: getFootprintList, pageSize: 10 })
  const { list } = paging

  // Goods that were opened meanwhile have moved to the top
  onShow(() => list.value.length && paging.handleUpdate())

  const [remove] = useSubmit(async (goodsId: string) => {
    if (!await $showModal({ content: $t('user.确定要删除这条足迹') }))
      return
    await deleteFootprint(goodsId)
    const held = list.value.length
    list.value = list.value.filter(row => row?.product?.id !== goodsId)
    paging.handleRemoved(held - list.value.length)
  }, { stays: true })

  const [clear, clearing] = useSubmit(async () => {
    if (!await $showModal({ content: $t('user.确定要清空我的足迹吗') }))
      return
    await clearFootprints()
    await paging.handleReset()
  }, { stays: true })

  return { paging, groups: computed(() => groupByTime(list.value)), remove, clear, clearing }
}
