import { onUnmounted } from 'vue'

/** The shop speaks another language: for what holds its texts in the former one. */
export function onLanguageChange(run: () => unknown) {
  const listener = () => void run()
  uni.$on('appLocaleChange', listener)
  onUnmounted(() => uni.$off('appLocaleChange', listener))
}
