import { defineStore } from 'pinia'
import { parseQuery, withQuery } from '@/common/utils/query'
// #ifdef H5
import { keepOverReload } from '@/common/platform/own-entries.h5'
// #endif

/**
 * The URLs that the app itself has opened pages with. Whatever else an address says was written by somebody else.
 * A store, since a native view has its own copy of every module.
 */
export const useOwnUrlsStore = defineStore('ownUrls', () => {
  const known = new Set<string>()
  return {
    remember(url: string) {
      const [path, query = ''] = url.split('?')
      known.add(withQuery(path, parseQuery(query)))
    },
    has(path: string, query: object) {
      const url = withQuery(path, { ...query })
      // #ifdef H5
      keepOverReload(known, url)
      // #endif
      return known.has(url)
    },
  }
})
