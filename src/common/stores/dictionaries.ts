import type { DictItem } from '@/common/api/system'
import { defineStore } from 'pinia'
import { shallowReactive } from 'vue'
import { getDictData } from '@/common/api/system'
import { getLocale } from '@/common/messages'
import { askAgainOnline } from '@/common/utils/ask-again'
import { recordsOf } from '@/common/utils/records'

/** The server's dictionaries, as far as this run has asked for them. Pages take one with `useDictionary`. */
export const useDictionaryStore = defineStore('dictionaries', () => {
  const lists = shallowReactive(new Map<string, DictItem[]>())
  const loads = new Map<string, () => Promise<void>>()
  const running = new Map<string, Promise<void>>()

  /** Labels come in the language that they were asked in, also when the shopper changes it before the response. */
  const keyOf = (type: string) => `${getLocale()} ${type}`

  const itemsOf = (type: string) => lists.get(keyOf(type)) ?? []

  /** Every row of a list may ask; one request serves them all. A failure rejects, and leaves what was there. */
  function reload(type: string) {
    const key = keyOf(type)
    if (!loads.has(key)) {
      loads.set(key, askAgainOnline(async () => {
        if (key === keyOf(type)) // the network may be back after the shopper has changed the language
          lists.set(key, recordsOf((await getDictData(type)).data))
      }))
    }
    if (!running.has(key))
      running.set(key, loads.get(key)!().finally(() => running.delete(key)))
    return running.get(key)!
  }

  async function load(type: string) {
    if (!itemsOf(type).length)
      await reload(type)
  }

  return { itemsOf, load, reload }
})
