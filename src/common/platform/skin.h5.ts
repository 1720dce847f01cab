import { watchEffect } from 'vue'
import { useSkinStyle } from '@/common/hooks/use-skin-style'

/** In a browser the kit hangs its pop-ups outside the pages, so the skin's colours stand above both. */
export function paintSkin() {
  const skin = useSkinStyle()
  watchEffect(() => Object.entries(skin.value).forEach(([name, colour]) => document.documentElement.style.setProperty(name, colour)))
}
