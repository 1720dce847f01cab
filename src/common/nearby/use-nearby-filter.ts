import type { Range } from './filters'
import { computed, reactive, ref, shallowRef } from 'vue'
import { getCategoryList } from '@/common/api/categories'
import { onLanguageChange } from '@/common/hooks/on-language-change'
import { useRecord } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { recordsOf } from '@/common/utils/records'
import { allCategories, filterParams, sorts } from './filters'

/** Category, order and opening window of a store list. `<NearbyFilterBar :filter>` shows and changes them. */
export function useNearbyFilter(firstCategoryId?: string | number) {
  const categories = useRecord(() => getCategoryList({ type: 2 }))
  onLanguageChange(categories.load)
  const categoryId = ref(firstCategoryId || allCategories)
  const sort = shallowRef(sorts[1])
  const hours = shallowRef<Range>()

  const oneClassifyList = computed(() => recordsOf(categories.record.value))
  const allClassifyList = computed(() => [{ id: allCategories, name: $t('common.全部') }, ...oneClassifyList.value])

  return reactive({
    categoryId,
    sort,
    hours,
    oneClassifyList,
    allClassifyList,
    categoriesState: categories.state,
    loadCategories: categories.load,
    currentCategory: computed(() => allClassifyList.value.find(({ id }) => String(id) === String(categoryId.value))),
    params: computed(() => filterParams({ categoryId: categoryId.value, sort: sort.value, hours: hours.value })),
    handleSelectCategory: (id: string | number) => void (categoryId.value = id),
    handleChangeSort: (chosen: typeof sort.value) => void (sort.value = chosen),
    handleChangeFilter: (window: Range) => void (hours.value = window),
  })
}

export type NearbyFilter = ReturnType<typeof useNearbyFilter>
