import { goods } from './goods'
import { pages } from './pages'
import { services } from './services'

/** What the shop's owner has entered for visitors who read English. */
const translations = new Map(Object.entries({ ...pages, ...services, ...goods }))
let known: RegExp | undefined

export const inEnglish = (text = '') => translations.get(text) ?? text

/** A picture with words on it has a twin for English. */
export const translatePicture = (path: string, englishPath: string) => void translations.set(path, englishPath)

const escaped = (text: string) => text.replace(/[.+*?^$()[\]{}|\\]/g, '\\$&')

/** Translates a response: every text of its JSON that is known, also within other JSON and within HTML. */
export function translateResponse(json: string) {
  known ??= new RegExp(`(?<=[">])(?:${[...translations.keys()].map(escaped).join('|')})(?=\\\\*["<])`, 'g')
  return json.replace(known, inEnglish)
}
