import { watchEffect } from 'vue'
import { getLocale } from '@/common/messages'

/** Screen readers and translators go by the language that the document names: "zh-CN". */
export const nameLanguage = () => watchEffect(() => void (document.documentElement.lang = getLocale().replace('_', '-')))
