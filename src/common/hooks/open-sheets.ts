import type { InjectionKey, WatchSource } from 'vue'
import { computed, onScopeDispose, shallowReactive, watch } from 'vue'
import { topPage } from '@/common/navigation/top-page'

interface Sheet { page?: unknown, close?: () => void }

/** The topmost last. */
const sheets = shallowReactive<Sheet[]>([])

/** How many sheets are on screen. Phones draw a video above everything else, so it has to give way to them. */
export const openSheets = computed(() => sheets.length)

/** Whether one lies on the page on screen: a page beneath may have kept its own open. */
export const isUnderSheet = () => sheets.some(({ page }) => page === topPage())

/** Counts a sheet while it is open. The phone's Back runs `close` before it leaves the page. */
export function countSheet(isOpen: WatchSource<boolean>, close?: () => void) {
  const sheet: Sheet = { close }
  function count(open: boolean) {
    const place = sheets.indexOf(sheet)
    if (place >= 0)
      sheets.splice(place, 1)
    if (open) {
      sheet.page = topPage()
      sheets.push(sheet)
    }
  }
  watch(isOpen, count, { immediate: true })
  onScopeDispose(() => count(false))
}

/** Closes the topmost sheet of the page on screen, and says whether there was one. */
export function closeTopSheet() {
  const page = topPage()
  const sheet = sheets.filter(sheet => sheet.close && sheet.page === page).pop()
  sheet?.close!()
  return !!sheet
}

/** Where sheets end. Phones draw the tab bar above everything else, too, so sheets stop at its upper edge. */
export const sheetBottomKey: InjectionKey<string> = Symbol('sheet bottom')
