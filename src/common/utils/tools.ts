import type { DictItem } from '@/common/api/system'
import { useGlobalStore } from '@/common/stores/global'
import { isSameOrigin } from './web-url'

const isComplete = (path: string) => /https?:\/\/[\w.]/.test(path) || path.includes('data:image')

/** The URL of a file that the server names by its path on the file host. */
export function $fullLink(path?: string | null) {
  if (!path || isComplete(path))
    return path ?? ''
  return `${useGlobalStore().global.host ?? ''}${path}`
}

/**
 * `$fullLink` for a picture that a shopper names in a post or a review: empty unless it lies on the shop's file host. The
 * owner of any other host would learn who reads it.
 */
export function $ownFileLink(path?: string | null) {
  const url = $fullLink(path)
  return isSameOrigin(url, useGlobalStore().global.host ?? '') || /^(?:\/\w|data:image\/)/.test(url) ? url : ''
}

/** A picture packaged with the app. */
export const $staticPath = (name: string) => `/static/images/${name}`

/** The label of a dictionary's value; empty when the dictionary lacks it. */
export function $selectDictLabel(dictionary: DictItem[], value: string | number) {
  return dictionary.find(item => item.dictValue === String(value))?.dictLabel ?? ''
}

/** 1200 → "999+" */
export const cappedCount = (count?: number | null) => Number(count) > 999 ? '999+' : count ?? 0

/** 1500 → 1k */
export function $formatNumberToK(count: number | string) {
  return Number(count) >= 1000 ? `${Math.floor(Number(count) / 1000).toLocaleString()}k` : String(count)
}
