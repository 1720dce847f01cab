import { computed } from 'vue'
import { useInitStore } from '@/common/stores'

/** The skin's colours as style variables, for pages and for what hangs outside of them; `--color-tint` is a light ground. */
export function useSkinStyle() {
  const init = useInitStore()
  return computed(() => ({
    '--color-primary': init.AppSkin.primary,
    '--color-tint': init.AppSkin.primary.replace(/[\d.]+\)$/, '0.08)'),
    '--gradient-primary': init.AppSkin.gradientPrimary,
  }))
}
