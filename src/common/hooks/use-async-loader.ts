import type { Ref } from 'vue'
import { ref, shallowRef } from 'vue'

/** A load with its result and a loading flag for its button. The load reports its own failures. */
export function useAsyncLoader<Args extends unknown[], Result>(load: (...args: Args) => Promise<Result>) {
  const data: Ref<Result | undefined> = shallowRef()
  const loading = ref(false)
  async function run(...args: Args) {
    loading.value = true
    try {
      return data.value = await load(...args)
    }
    catch {}
    finally {
      loading.value = false
    }
  }
  return [run, data, loading] as const
}
