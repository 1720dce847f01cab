import type { InjectionKey, WatchSource } from 'vue'
import { onScopeDispose, ref, watch } from 'vue'

/** How many sheets are on screen. Phones draw a video above everything else, so it has to give way to them. */
export const openSheets = ref(0)

/** Counts a sheet while it is open. */
export function countSheet(isOpen: WatchSource<boolean>) {
  let counted = 0
  const count = (open: boolean) => {
    openSheets.value += Number(open) - counted
    counted = Number(open)
  }
  watch(isOpen, count, { immediate: true })
  onScopeDispose(() => count(false))
}

/** Where sheets end. Phones draw the tab bar above everything else, too, so sheets stop at its upper edge. */
export const sheetBottomKey: InjectionKey<string> = Symbol('sheet bottom')
