import { computed } from 'vue'
import { useInitStore } from '@/common/stores'
import { skinVariables } from '@/common/stores/skins'

/** The skin's colours, for pages and for what hangs outside of them. */
export function useSkinStyle() {
  const init = useInitStore()
  return computed(() => skinVariables(init.AppSkin))
}
