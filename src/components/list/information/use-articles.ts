import type { InformationOption } from './option'
import type { Article, ArticleCategory } from '@/common/api/articles'
import type { PageQuery } from '@/common/request'
import { computed, ref } from 'vue'
import { getArticleCategoryList, getArticleList } from '@/common/api/articles'
import { placeholderName, placeholders, useEndlessList } from '@/common/decoration'
import { usePagingList } from '@/common/hooks/paging'
import { isCode } from '@/common/utils/code'
import { recordsOf } from '@/common/utils/records'

const ofServer = 1
const ofOneCategory = 3
const everyKind = 3

/** The articles of a block and, where it has them, its tabs. */
export function useArticles({ dateType, classifyType, classifyList, newsCategoryId, reachBottom }: InformationOption) {
  const type = isCode(dateType, everyKind) ? undefined : dateType
  const hasTabs = !isCode(classifyType, ofOneCategory)
  const categories = ref<ArticleCategory[]>(isCode(classifyType, 2) ? recordsOf(classifyList) : [{ id: '', name: '\u00A0' }])
  const current = ref(0)
  let awaitsCategories = isCode(classifyType, ofServer)

  /** The first page waits for the tabs, since it belongs to the first of them. Another try asks for both. */
  async function getArticles(query: PageQuery) {
    if (awaitsCategories) {
      const { rows } = await getArticleCategoryList({ isPage: false, type })
      categories.value = recordsOf(rows)
      awaitsCategories = false
    }
    return getArticleList({ ...query, type, categoryId: hasTabs ? categories.value[current.value]?.id : newsCategoryId })
  }

  const pageSize = 4
  const awaited = placeholders(pageSize, { id: '', title: placeholderName, date: '' })
  const paging = usePagingList({ api: getArticles, pageSize })
  const { list: held, status, failure } = paging
  const endId = useEndlessList(paging, !!reachBottom)

  /** The tab before leaves its articles until the new ones come, so that the page does not jump; but not in their place. */
  let former = held.value
  const list = computed((): Article[] => {
    if (status.value === 'failed' && held.value === former)
      return []
    return paging.isEmpty.value && status.value !== 'end' ? awaited : held.value
  })

  function choose(index: number) {
    former = held.value
    current.value = index
    paging.handleRefresh()
  }

  paging.handleQueryPage()

  return { hasTabs, categories, current, choose, list, status, failure, endId, load: () => paging.handleQueryPage() }
}
