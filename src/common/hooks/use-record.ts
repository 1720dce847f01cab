import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { decodePageQuery } from '@/common/utils/query'

/** The one record that a page is about, which its query names. */
export function useRecord<Query extends object, Item>(ask: (query: Query) => Promise<{ data?: Item }>) {
  const record = shallowRef<Item>()
  const hasFailed = ref(false)
  let query: Query

  async function load() {
    hasFailed.value = false
    record.value = (await ask(query).catch(() => undefined))?.data
    hasFailed.value = !record.value
  }

  onLoad((raw) => {
    query = decodePageQuery<Query>(raw)
    load()
  })

  return { record, load, state: computed(() => record.value ? 'ready' : hasFailed.value ? 'failed' : 'loading') }
}
