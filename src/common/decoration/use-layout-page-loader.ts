import type { LayoutPage } from '@/common/api/layout'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { getPageDetail } from '@/common/api/layout'
import { onLanguageChange } from '@/common/hooks/on-language-change'
import { useTitleOfLink } from '@/common/hooks/use-page-title'
import { isLost } from '@/common/request'
import { decodePageQuery } from '@/common/utils/query'
import { useLayoutPage } from './use-layout-page'

/** A page that is fetched by its id. */
export function useLayoutPageLoader() {
  const page = useLayoutPage(useTitleOfLink())
  const loading = ref(false)
  const failed = ref(false)
  let pageParams = {}
  let shownId: LayoutPage['pageId'] | undefined
  onLoad(query => void (pageParams = decodePageQuery(query)))

  /** Never rejects: a page that did not arrive or cannot be read is `failed`, and can be asked for again. */
  async function init(pageId: LayoutPage['pageId']) {
    shownId = pageId
    loading.value = true
    failed.value = false
    try {
      const { data } = await getPageDetail(pageId)
      page.setPageOption(data, false, pageParams)
    }
    catch (reason) {
      failed.value = isLost(reason) || reason instanceof Error // the client has already shown a refusal
      if (reason instanceof Error)
        console.error(reason)
    }
    finally {
      loading.value = false
    }
  }

  onLanguageChange(() => shownId && init(shownId))

  return { ...page, loading, failed, init }
}
