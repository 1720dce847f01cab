import type { InformationOption } from './option'
import type { ArticleCategory } from '@/common/api/articles'
import { ref } from 'vue'
import { getArticleCategoryList, getArticleList } from '@/common/api/articles'
import { onPageReachBottom } from '@/common/decoration'
import { usePagingList } from '@/common/hooks/paging'
import { recordsOf } from '@/common/utils/records'

const ofServer = 1
const ofOneCategory = 3
const everyKind = 3

/** The articles of a block and, where it has them, its tabs. */
export function useArticles({ dateType, classifyType, classifyList, newsCategoryId, reachBottom }: InformationOption) {
  const type = Number(dateType) === everyKind ? undefined : dateType
  const hasTabs = Number(classifyType) !== ofOneCategory
  const categories = ref<ArticleCategory[]>(Number(classifyType) === 2 ? recordsOf(classifyList) : [])
  const current = ref(0)

  const { list, status, handleQueryPage, handleRefresh } = usePagingList({
    api: getArticleList,
    pageSize: 4,
    option: {
      params: () => ({ type, categoryId: hasTabs ? categories.value[current.value]?.id : newsCategoryId }),
      responseKey: 'data.rows',
      totalKey: 'data.total',
    },
  })

  function choose(index: number) {
    current.value = index
    handleRefresh()
  }

  if (Number(classifyType) === ofServer) {
    getArticleCategoryList({ isPage: false, type }).then(({ data }) => {
      categories.value = recordsOf(data?.rows)
      choose(0)
    }, () => {})
  }
  else {
    handleRefresh()
  }
  if (reachBottom)
    onPageReachBottom(() => handleQueryPage(), ['home', 'user', 'layout'])

  return { hasTabs, categories, current, choose, list, status, loadMore: () => handleQueryPage() }
}
