import { defineStore } from 'pinia'
import { encodeFields, parseQuery, withoutEmpty } from '@/common/utils/query'

const keyOf = (query: object) => encodeFields({ ...withoutEmpty(query) })

/**
 * The queries that the app itself has opened pages with in this run. Whatever else an address says was written by
 * somebody else. A store, since a native view has its own copy of every module.
 */
export const useOwnQueriesStore = defineStore('ownQueries', () => {
  const known = new Set<string>()
  return {
    remember: (url: string) => void known.add(keyOf(parseQuery(url.split('?')[1] ?? ''))),
    has: (query: object) => known.has(keyOf(query)),
  }
})
