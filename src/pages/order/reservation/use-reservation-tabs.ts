import type { DictItem } from '@/common/api/system'
import { ref, watch } from 'vue'
import { getReservationOrderList } from '@/common/api/reservations'
import { usePagingList } from '@/common/hooks/paging'

/** All reservations, and a list for each state. */
export function useReservationTabs(states: DictItem[]) {
  const current = ref(0)
  const keyword = ref('')
  /** What the current tab was searched for, which may not be what is being typed. */
  let serviceName = ''

  const lists = [undefined, ...states.map(({ dictValue }) => dictValue)].map(state =>
    usePagingList({ api: getReservationOrderList, option: { params: () => ({ state, serviceName }) }, pageSize: 10 }))

  function search(text: string) {
    serviceName = text.trim()
    lists[current.value].handleReset()
  }

  // Before the new tab asks for its rows. The tab that is left must not keep those of a search that has gone.
  watch(current, (_, left) => {
    const wasSearched = !!serviceName
    keyword.value = serviceName = ''
    if (wasSearched)
      lists[left].handleReset()
  }, { flush: 'sync' })

  return { lists, current, keyword, search }
}
