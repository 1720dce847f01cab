/*
 * Fetches the groups, then the entries of one group, and caches each list under its parent's id,
 * with '0' for the top. What is shown derives from `marked`: an id or code that isn't in the list
 * falls back to the first item.
 */
import type { MccChoice } from './rows'
import type { MccEntry } from '@/common/api/store-join'
import { computed, ref } from 'vue'
import { getMccList } from '@/common/api/store-join'
import { useListCache } from '@/common/hooks/use-list-cache'
import { useLoad } from '@/common/hooks/use-load'

/** The two columns of merchant categories, and what is marked in them. */
export function useMccChoice() {
  const { fetchOnce, listOf } = useListCache<MccEntry>()
  const fetchUnder = (pid: number) => fetchOnce(String(pid), () => getMccList({ attribute: pid ? 2 : 1, pid }))

  const marked = ref({ pid: -1, code: '' })
  const groups = computed(() => listOf('0') ?? [])
  const group = computed((): MccEntry | undefined => groups.value.find(({ id }) => id === marked.value.pid) ?? groups.value[0])
  const entries = computed(() => group.value && listOf(String(group.value.id)))
  const entry = computed(() => entries.value?.find(({ code }) => code === marked.value.code) ?? entries.value?.[0])

  const { load, failure, isLoading } = useLoad(async () => {
    await fetchUnder(0)
    // `group` can only be known once the top list is there, so the requests can't run side by
    // side. With no groups the second is left out.
    return group.value && fetchUnder(group.value.id)
  })

  function mark(pid: number, code = '') {
    marked.value = { pid, code }
    return load()
  }

  // An entry exists only under a group, which is why `group.value` can be asserted.
  const choice = (): MccChoice | undefined => entry.value && { code: entry.value.code, name: entry.value.name, pid: group.value!.id }

  return { groups, group, entries, entry, failure, isLoading, load, mark, choice }
}
