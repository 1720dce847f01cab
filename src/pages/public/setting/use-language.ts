import type { LanguageOption } from '@/common/api/settings'
import { computed, ref } from 'vue'
import { getLanguageList } from '@/common/api/settings'
import { tellFailure } from '@/common/hooks/use-submit'
import { getLocale, setLocale } from '@/common/messages'
import { reloadForLocale } from '@/common/start-up'

/** The languages that the shop speaks, and the way from one to another. */
export function useLanguage() {
  const languages = ref<LanguageOption[]>([])
  const options = computed(() => languages.value.map(({ countryCode, countryName }) => ({ value: countryCode, label: countryName })))
  const language = computed(() => options.value.find(({ value }) => value === getLocale()))

  const loadLanguages = () => getLanguageList().then(({ data }) => languages.value = data ?? [], () => {})

  async function switchTo(code: string) {
    try {
      await setLocale(code)
      await reloadForLocale()
    }
    catch (reason) {
      tellFailure(reason)
    }
  }

  return { options, language, loadLanguages, switchTo }
}
