import type { InjectionKey, WatchSource } from 'vue'
import { computed, onScopeDispose, shallowReactive, watch } from 'vue'
import { topPage } from '@/common/navigation/top-page'
import { ownPage } from './own-page'
import { usePageShown } from './use-page-shown'

interface Overlay { page?: unknown, close?: () => void }

/** Sheets, dialogs and panels that lie over their pages; the topmost last. */
const overlays = shallowReactive<Overlay[]>([])

/** For whatever lies over a page: while it is open, the phone's Back runs `close` before it leaves the page. */
export function useOverlay(isOpen: WatchSource<boolean>, close?: () => void) {
  const overlay: Overlay = { page: ownPage(), close } // not the page on screen: it may open late, beneath another
  function update(open: boolean) {
    const place = overlays.indexOf(overlay)
    if (place >= 0)
      overlays.splice(place, 1)
    if (open)
      overlays.push(overlay)
  }
  watch(isOpen, update, { immediate: true })
  onScopeDispose(() => update(false))
}

/** For a page's `onBackPress`: the phone's Back closes the topmost overlay of the page, and leaves the page when there is none. */
export function closeOnBack({ from }: { from?: string }) {
  if (from !== 'backbutton')
    return false
  const page = topPage()
  const overlay = overlays.filter(overlay => overlay.close && overlay.page === page).pop()
  overlay?.close!()
  return !!overlay
}

export const closeOverlays = () => [...overlays].forEach(overlay => overlay.close?.())

/** Whether one lies over the page on screen. */
export const isUnderOverlay = () => overlays.some(({ page }) => page === topPage())

/** The same for a template: phones draw a video above everything else, so it has to give way. */
export function useIsUnderOverlay() {
  const isShown = usePageShown()
  return computed(() => isShown.value && isUnderOverlay())
}

/** Where sheets end. Phones draw the tab bar above everything else, too, so sheets stop at its upper edge. */
export const sheetBottomKey: InjectionKey<string> = Symbol('sheet bottom')
