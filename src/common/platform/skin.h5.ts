import { watchEffect } from 'vue'
import { useInitStore } from '@/common/stores'

/** In a browser the kit hangs its pop-ups outside the pages, so the skin's colours stand above both. */
export function paintSkin() {
  const init = useInitStore()
  watchEffect(() => Object.entries(init.skinStyle).forEach(([name, colour]) => document.documentElement.style.setProperty(name, colour)))
}
