import { onUnmounted } from 'vue'

/** For a page that lives on beneath the settings, and holds what the server wrote in the former language. */
export function onLanguageChange(run: () => unknown) {
  const listener = () => void run()
  uni.$on('appLocaleChange', listener)
  onUnmounted(() => uni.$off('appLocaleChange', listener))
}
