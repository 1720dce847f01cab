import { computed } from 'vue'
import { getLanguageList } from '@/common/api/settings'
import { useRecord } from '@/common/hooks/use-load'
import { tellFailure } from '@/common/hooks/use-submit'
import { getLocale, setLocale } from '@/common/messages'
import { reloadForLocale } from '@/common/start-up'
import { recordsOf } from '@/common/utils/records'

/** The languages that the shop speaks, and the way from one to another. */
export function useLanguage() {
  const { record: languages, load: loadLanguages } = useRecord(getLanguageList, { when: 'shown' })
  const options = computed(() => recordsOf(languages.value).map(({ countryCode, countryName }) => ({ value: countryCode, label: countryName })))
  const language = computed(() => options.value.find(({ value }) => value === getLocale()))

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
