import { watchEffect } from 'vue'
import { useInitStore } from '@/common/stores'

/** In a browser the kit hangs its pop-ups outside the pages, so the skin's colours stand above both. */
export function paintSkin() {
  watchEffect(() => {
    const { primary, gradientPrimary } = useInitStore().AppSkin
    document.documentElement.style.setProperty('--color-primary', primary)
    document.documentElement.style.setProperty('--gradient-primary', gradientPrimary)
  })
}
