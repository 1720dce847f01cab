import type { LayoutPage } from '@/common/api/layout'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { getPageDetail } from '@/common/api/layout'
import { onLanguageChange } from '@/common/hooks/on-language-change'
import { useTitleOfLink } from '@/common/hooks/use-page-title'
import { useRetryOnReturn } from '@/common/hooks/use-retry-on-return'
import { failureText } from '@/common/utils/failure-text'
import { decodePageQuery } from '@/common/utils/query'
import { useLayoutPage } from './use-layout-page'

/** A page that is fetched by its id. */
export function useLayoutPageLoader() {
  const page = useLayoutPage(useTitleOfLink())
  const loading = ref(false)
  /** Why there is nothing to show. */
  const failure = ref('')
  let pageParams = {}
  let shownId: LayoutPage['pageId'] | undefined
  onLoad(query => void (pageParams = decodePageQuery(query)))

  const retryOnReturn = useRetryOnReturn(() => !!failure.value, () => init(shownId!))

  /** Never rejects: the failure stands in the place of the page, and what is on screen stays. */
  async function init(pageId: LayoutPage['pageId']) {
    shownId = pageId
    loading.value = true
    failure.value = ''
    try {
      const { data } = await getPageDetail(pageId)
      page.setPageOption(data, false, pageParams)
    }
    catch (reason) {
      if (!page.componentsList.length) {
        failure.value = failureText(reason)
        retryOnReturn(reason)
      }
      if (reason instanceof Error)
        console.error(reason)
    }
    finally {
      loading.value = false
    }
  }

  onLanguageChange(() => shownId && init(shownId))

  return { ...page, loading, failure, init }
}
