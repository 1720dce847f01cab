import { defineStore } from 'pinia'
import { parseQuery, withQuery } from '@/common/utils/query'

/**
 * The URLs that the app itself has opened pages with in this run. Whatever else an address says was written by somebody
 * else. A store, since a native view has its own copy of every module.
 */
export const useOwnUrlsStore = defineStore('ownUrls', () => {
  const known = new Set<string>()
  return {
    remember(url: string) {
      const [path, query = ''] = url.split('?')
      known.add(withQuery(path, parseQuery(query)))
    },
    has: (path: string, query: object) => known.has(withQuery(path, { ...query })),
  }
})
