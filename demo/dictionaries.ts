import type { Routes } from './routes'
import { guest } from './routes'

interface DictionaryEntry {
  value: string | number
  /** Shown in every language that has no label of its own. */
  zh_CN: string
  zh_HK?: string
  en_US?: string
  /** Lists show "0", the default, in the skin's colour. */
  cssClass?: string
}

/** The shop's words for its codes, by dictionary type. Some pages find a label by position: list them in value order. */
export type Dictionaries = Record<string, DictionaryEntry[]>

export function dictionaryRoutes(ofAreas: Dictionaries[]): Routes {
  const byType = new Map<string, DictionaryEntry[]>()
  for (const [type, entries] of ofAreas.flatMap(Object.entries)) {
    if (byType.has(type))
      throw new Error(`demo: two areas define the dictionary "${type}"`)
    byType.set(type, entries)
  }
  return {
    'GET system/dict/data/type/:type': guest(({ params, headers: { lang } }) => ({
      data: (byType.get(params.type) ?? []).map((entry, index) => ({
        dictValue: String(entry.value),
        dictLabel: ((lang === 'en_US' || lang === 'zh_HK') && entry[lang]) || entry.zh_CN,
        cssClass: entry.cssClass ?? '0',
        dictCode: index + 1,
      })),
    })),
  }
}
