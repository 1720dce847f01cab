import type { MessageTable } from './table'
import { ref, shallowReactive } from 'vue'
import { defaultLocale } from '@/common/constants'
import { stored } from '@/common/storage'
import { textIn, titleIn } from './table'

/** The browser fetches only the table that it shows. */
const loaders: Record<string, () => Promise<{ default: MessageTable }>> = Object.assign(Object.create(null), {
  zh_CN: () => import('./zh_CN.json'),
  zh_HK: () => import('./zh_HK.json'),
  en_US: () => import('./en_US.json'),
})

const tables = shallowReactive<Record<string, MessageTable>>({})
const current = ref(stored.locale.get() || defaultLocale)

/** A locale that nobody translated yet reads like the default one. */
const tableName = (code: string) => code in loaders ? code : defaultLocale

async function loadTable(code: string) {
  const name = tableName(code)
  tables[name] ??= (await loaders[name]()).default
}

/** Resolves once there are texts to show. After a failure it tries again. */
export const messagesReady = () => loadTable(current.value)

export const getLocale = () => current.value

/** Parts of one phrase. English puts spaces between them, Chinese none. */
export const phrase = (...parts: (string | number)[]) => parts.join(current.value === 'en_US' ? ' ' : '')

/** The figure before `public.折`, for a discount that leaves so many tenths to pay: 8.5 in Chinese is 15 % off in English. */
export const discountFigure = (tenths?: number) => tenths && current.value === 'en_US' ? Math.round(1000 - 100 * tenths) / 10 : tenths ?? ''

/** Makes a locale current and keeps it for the next start. All texts on screen change at once. */
export async function setLocale(code: string) {
  stored.locale.set(code)
  await loadTable(code)
  if (stored.locale.get() === code) // unless another locale was chosen meanwhile
    current.value = code
}

/**
 * The text of a key: `$t('common.取消')`. Keys that no table holds show as they are, which lets texts of the server
 * pass through here. `values` fill the names in curly braces.
 */
export function $t(key: string, values?: Record<string, string | number>): string {
  const table = tables[tableName(current.value)]
  if (!table)
    return ''
  const text = textIn(table, key) ?? key
  return values ? text.replace(/\{(\w+)\}/g, (name, field) => String(values[field] ?? name)) : text
}

/** The title of a page by its key. */
export const pageTitle = (key: string) => titleIn(tables[tableName(current.value)], key) ?? $t(key)
