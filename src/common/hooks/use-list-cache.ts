import { shallowReactive } from 'vue'
import { recordsOf } from '@/common/utils/records'

/**
 * The lists of a tree that the user chooses from, each fetched once. A list stands under the key of its parent, so a
 * late response never shows under another one. One that failed is asked for again.
 */
export function useListCache<Item extends object>() {
  const lists = shallowReactive(new Map<string, Item[]>())
  const asked = new Map<string, Promise<Item[]>>()

  function fetchOnce(key: string, ask: () => Promise<{ data?: Item[] | null }>) {
    let response = asked.get(key)
    if (!response) {
      response = ask().then(({ data }) => {
        const list = recordsOf(data)
        lists.set(key, list)
        return list
      })
      response.catch(() => asked.delete(key))
      asked.set(key, response)
    }
    return response
  }

  return { fetchOnce, listOf: (key: string) => lists.get(key) }
}
