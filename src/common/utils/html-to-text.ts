import { decodeEntities } from './rich-text/entities'

/** The words of some HTML, for a preview. A "<" begins a tag only before a letter or a slash: "价格<100 元" holds none. */
export const htmlToText = (html?: string | null) => decodeEntities((html ?? '').replace(/<\/?[a-z][^>]*>/gi, '')).trim()
