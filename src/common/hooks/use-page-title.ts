import { watchEffect } from 'vue'
import { useOwnPageQuery } from './use-page-query'
import { usePageShown } from './use-page-shown'

/** Keeps the title of the page that calls it, and of no other: the text may arrive while another page is on top. */
export function usePageTitle(title: () => string | undefined) {
  const isShown = usePageShown()
  watchEffect(() => {
    const text = title()
    if (isShown.value && text !== undefined)
      uni.setNavigationBarTitle({ title: text, fail: () => {} })
  })
}

/** Takes the title that a link gave along for the page it opened. */
export function useTitleOfLink() {
  const title = useOwnPageQuery<{ pageTitle: string }>().pageTitle || undefined
  usePageTitle(() => title)
  return title
}
