import { computed, ref, watch } from 'vue'
import { getCollectGoodsList, getCollectStoreList, uncollect } from '@/common/api/collections'
import { usePagingList } from '@/common/hooks/paging'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $showModal } from '@/common/utils/feedback'
import { recordsOf } from '@/common/utils/records'

/** Collected goods and stores, each in its pane, and what is selected in the pane on screen. */
export function useCollections() {
  const lists = [usePagingList({ api: getCollectGoodsList }), usePagingList({ api: getCollectStoreList })] as const
  const pane = ref(0)
  const ids = computed(() => recordsOf<{ id: string }>(lists[pane.value].list.value).map(({ id }) => id))

  const wantsEditing = ref(false)
  const isEditing = computed(() => wantsEditing.value && ids.value.length > 0)

  const ticked = ref<string[]>([])
  const selected = computed(() => ids.value.filter(id => ticked.value.includes(id)))
  const isAllSelected = computed(() => ids.value.length > 0 && selected.value.length === ids.value.length)
  // Goods and stores may have the same ids
  watch([pane, wantsEditing], () => ticked.value = [], { flush: 'sync' })

  const toggle = (id: string) => ticked.value = ticked.value.includes(id) ? ticked.value.filter(other => other !== id) : [...ticked.value, id]
  const toggleAll = () => ticked.value = isAllSelected.value ? [] : ids.value

  const [remove, removing] = useSubmit(async () => {
    const [asked, targetId] = [pane.value, selected.value.join(',')]
    if (!targetId || !await $showModal({ content: $t('user.确定要删除收藏') }))
      return
    await uncollect({ targetId }, asked === 0 ? 1 : 2).finally(() => {
      ticked.value = []
      return lists[asked].handleUpdate()
    })
  }, { stays: true })

  return { lists, pane, ids, wantsEditing, isEditing, selected, isAllSelected, toggle, toggleAll, remove, removing }
}
