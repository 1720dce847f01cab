import { onLoad } from '@dcloudio/uni-app'
import { getCurrentInstance } from 'vue'
import { useOwnUrlsStore } from '@/common/stores/own-urls'
import { decodePageQuery } from '@/common/utils/query'
import { ownPagePath } from './own-page'

type RawQuery = Record<string, string | undefined>

/**
 * What the page was opened with, decoded, and there at once: `const { id } = usePageQuery<{ id: string }>()`. Anyone can
 * write a link, so every field may be absent, and there may be others: a query that is handed on as a whole names its own,
 * `usePageQuery<Place>('storeId', 'city')`.
 */
export function usePageQuery<Query extends object>(...names: (keyof Query)[]): Partial<Query> {
  // A page holds its query before `onLoad` tells it; a component of the page is told at once
  let raw = getCurrentInstance()?.attrs.__pageQuery as RawQuery | undefined
  if (!raw)
    onLoad(query => void (raw = query))
  const query = decodePageQuery<Partial<Query>>(raw)
  return names.length ? Object.fromEntries(names.map(name => [name, query[name]])) as Partial<Query> : query
}

/**
 * `usePageQuery` for the words and amounts that a page shows, and for whatever else a stranger must not choose. Empty
 * unless the app itself has opened the page.
 */
export function useOwnPageQuery<Query extends object>(): Partial<Query> {
  const query = usePageQuery<Query>()
  return useOwnUrlsStore().has(ownPagePath(), query) ? query : {}
}
