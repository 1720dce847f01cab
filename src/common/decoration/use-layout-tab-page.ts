import { storeToRefs } from 'pinia'
import { onLanguageChange } from '@/common/hooks/on-language-change'
import { useInitStore, useUserStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { showPagePopup } from './popups'
import { useLayoutPage } from './use-layout-page'

/** A page that comes with the app's configuration: home, user centre, goods detail. */
export function useLayoutTabPage() {
  const init = useInitStore()
  const user = useUserStore()
  const { tabbarPage, pageLoading } = storeToRefs(init)
  const page = useLayoutPage()

  let shownType: number | undefined

  const pageOfType = (pageType: number) => tabbarPage.value.find(page => isCode(page.pageType, pageType))

  /**
   * Takes the page of this type in: at once when the configuration is held, which `refresh` has loaded anew. Gives the
   * moment when its blocks began to be made.
   */
  async function getPageInfo(pageType: number, refresh = false) {
    shownType = pageType
    if (refresh)
      await init.getAppConfig(true)
    else if (!tabbarPage.value.length)
      await init.awaitAppConfig()
    const begin = Date.now()
    page.setPageOption(pageOfType(pageType), refresh)
    return begin
  }

  onLanguageChange(() => shownType && page.setPageOption(pageOfType(shownType), true))

  /** Opens the page's pop-ups for a new user and for a new store: each once, for each user on this phone. */
  function checkNewUser(pageId: string) {
    const keyOf = (event: string) => page.popupComponentsList.value.find(({ option }) => option.correlateEvent === event)?.option.uid
    const welcomes = { user: keyOf('newUser'), store: keyOf('newStore') }
    if (!user.isLogin || !(welcomes.user || welcomes.store))
      return
    const due = user.checkHasNewUser()
    if (due.user && welcomes.user)
      showPagePopup({ key: welcomes.user, pageId })
    if (due.store && welcomes.store)
      showPagePopup({ key: welcomes.store, pageId })
  }

  return { ...page, tabbarPage, pageLoading, getPageInfo, checkNewUser }
}
