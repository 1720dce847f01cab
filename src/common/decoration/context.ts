import type { InjectionKey } from 'vue'
import { inject, onUnmounted } from 'vue'
import { usePageShown } from '@/common/hooks/use-page-shown'

/** Where a block stands. */
export interface LayoutPageContext {
  contextId: 'home' | 'user' | 'layout' | 'preview' | 'store'
  /** Names the page to its pop-ups: "home", "user", "preview", or the id of a tab's page. */
  layoutPageId: string
}

export const AppLayoutPageContextKey: InjectionKey<LayoutPageContext> = Symbol('AppLayoutPageContextKey')

/** The page around a block; none outside of server-described pages. */
export const useLayoutPageContext = () => inject(AppLayoutPageContextKey, undefined)

const reachBottomEvents = {
  home: 'onHomePageReachBottom',
  user: 'onUserPageReachBottom',
  layout: 'onLayoutPageReachBottom',
  preview: 'onLayoutPageReachBottom',
  store: 'onStorePageReachBottom',
}

/** Runs when the shopper has scrolled to the end of the block's own page: a list loads its next page then. */
export function onPageReachBottom(load: () => void) {
  const context = useLayoutPageContext()
  if (!context)
    return
  const event = reachBottomEvents[context.contextId]
  const isShown = usePageShown() // pages of one kind can lie upon each other
  const listener = () => isShown.value && load()
  uni.$on(event, listener)
  onUnmounted(() => uni.$off(event, listener))
}
