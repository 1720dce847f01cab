import { onShow } from '@dcloudio/uni-app'
import { computed, ref, watch } from 'vue'
import { getReservationOrderList } from '@/common/api/reservations'
import { reservationStateDictionary } from '@/common/booking'
import { usePagingList } from '@/common/hooks/paging'
import { useDictionary } from '@/common/hooks/use-dictionary'
import { $t } from '@/common/messages'

/** All reservations, and a tab for each state that the server knows. Without its dictionary the first tab still works. */
export function useReservationTabs() {
  const { items: states, labelOf, load } = useDictionary(reservationStateDictionary)
  onShow(load)
  const current = ref(0)
  const keyword = ref('')
  /** What the current tab was searched for, which may not be what is being typed. */
  let serviceName = ''

  const newList = (state?: string) =>
    usePagingList({ api: getReservationOrderList, option: { params: () => ({ state, serviceName }) }, pageSize: 10 })
  const all = newList()
  const lists = computed(() => [all, ...states.value.map(({ dictValue }) => newList(dictValue))])

  function search(text: string) {
    serviceName = text.trim()
    lists.value[current.value].handleReset()
  }

  // Before the new tab asks for its rows. The tab that is left must not keep those of a search that has gone.
  watch(current, (_, left) => {
    const wasSearched = !!serviceName
    keyword.value = serviceName = ''
    if (wasSearched)
      lists.value[left]?.handleReset()
  }, { flush: 'sync' })

  return { titles: computed(() => [$t('common.全部'), ...states.value.map(({ dictLabel }) => dictLabel)]), lists, current, keyword, search, labelOf }
}
