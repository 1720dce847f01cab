import { computed, ref, watch } from 'vue'
import { getArticleCategoryList, getArticleList } from '@/common/api/articles'
import { recordsOf } from '@/common/utils/records'
import { usePagingList } from './paging'
import { useLoad } from './use-load'

/** The shop's articles under tabs: the first holds all, and one follows for each category. */
export function useArticleCategories() {
  const { data } = useLoad(() => getArticleCategoryList({ isPage: false }))
  const categories = computed(() => recordsOf(data.value?.rows))
  const tab = ref(0)
  const articles = usePagingList({ api: getArticleList, option: { params: () => ({ categoryId: categories.value[tab.value - 1]?.id }) } })
  watch(tab, articles.handleReset)
  return { names: computed(() => categories.value.map(({ name }) => name)), tab, articles }
}
