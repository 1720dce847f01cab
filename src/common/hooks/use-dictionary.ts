import type { Code } from '@/common/utils/code'
import { computed, watch } from 'vue'
import { getLocale } from '@/common/messages'
import { useDictionaryStore } from '@/common/stores/dictionaries'
import { useUserStore } from '@/common/stores/user'
import { $selectDictLabel } from '@/common/utils/tools'

/** A dictionary of the server, in the shopper's language. It loads by itself; guests get none until they log in. */
export function useDictionary(type: string) {
  const dictionaries = useDictionaryStore()
  const user = useUserStore()
  const items = computed(() => dictionaries.itemsOf(type))

  /** Fetches the entries unless they are loaded, and never rejects: for a page's retry, or a sheet that opens. */
  const load = () => dictionaries.load(type).catch(() => {})
  watch([getLocale, () => user.isLogin], load, { immediate: true })

  return {
    items,
    /** Empty while the dictionary is on its way, and for a value that it lacks. */
    labelOf: (value?: Code | string | number | null) => $selectDictLabel(items.value, String(value ?? '')),
    load,
  }
}
