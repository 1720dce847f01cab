import type { Category } from '@/common/api/categories'
import { computed, reactive, ref, watch } from 'vue'
import { getCategoryList, getChildCategories } from '@/common/api/categories'
import { getStoreGroupings } from '@/common/api/stores'
import { onLanguageChange } from '@/common/hooks/on-language-change'
import { useRecord } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { skipToast } from '@/common/request/interceptors'
import { stored } from '@/common/storage'

type Id = Category['id']

/** The mall's categories on two levels, or the shelves of the one store that the app is opened for. */
export function useCategories() {
  const storeId = stored.storeId.get() ?? ''
  const { record, page, load } = useRecord(() => storeId ? getStoreGroupings({ storeId }) : getCategoryList(), { when: 'asked' })
  const firstLevel = computed<Category[]>(() => record.value ?? [])
  const firstIndex = ref(0)
  const secondIndex = ref(0)
  const children = reactive(new Map<Id, Category[]>())

  const current = computed((): Category | undefined => firstLevel.value[firstIndex.value])
  const secondLevel = computed(() => current.value ? children.get(current.value.id) ?? [] : [])

  /** "All" of the first level, then its parts. */
  const menu = computed(() => [{ id: 0, name: $t('common.全部') }, ...secondLevel.value])
  const chosenId = computed(() => secondIndex.value ? secondLevel.value[secondIndex.value - 1]?.id : current.value?.id)
  const query = computed(() => storeId ? { groupingId: chosenId.value } : { categoryId: chosenId.value })

  async function loadChildren(id: Id) {
    const { data } = await (storeId ? getStoreGroupings({ storeId, pid: id }) : getChildCategories(id))
    // What is the same as before leaves the choice alone
    if (JSON.stringify(data ?? []) !== JSON.stringify(children.get(id) ?? []))
      children.set(id, data ?? [])
  }

  const loadCurrent = () => current.value && loadChildren(current.value.id).catch(skipToast)
  watch(() => current.value?.id, loadCurrent)
  onLanguageChange(() => {
    children.clear()
    load().then(loadCurrent)
  })
  watch([secondLevel, () => current.value?.id], () => secondIndex.value = 0, { flush: 'sync' })

  const isFirst = computed(() => !firstIndex.value && !secondIndex.value)

  function previous() {
    if (secondIndex.value)
      secondIndex.value--
    else if (firstIndex.value)
      firstIndex.value--
  }

  function next() {
    if (secondIndex.value < secondLevel.value.length)
      secondIndex.value++
    else if (firstIndex.value < firstLevel.value.length - 1)
      firstIndex.value++
  }

  return { page, load, firstLevel, firstIndex, secondIndex, menu, chosenId, query, isFirst, previous, next }
}
