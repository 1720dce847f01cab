import { reactive, ref, watch } from 'vue'
import { getAccountRecordList, getFrozenRecordList } from '@/common/api/wallet'
import { usePagingList } from '@/common/hooks/paging'
import { formatDate } from '@/common/utils/date'

/** From the first day of this month to the first day of the next. */
export function thisMonth(now: Date) {
  const firstDay = (later: number) => formatDate(new Date(now.getFullYear(), now.getMonth() + later, 1), 'yyyy-mm-dd')
  return { beginTime: firstDay(0), endTime: firstDay(1) }
}

/** All records, the income and the expenses of an account. Each list has its own dates; the category is one for all. */
export function useFilteredRecords({ strategy, frozen, byDate }: { strategy?: string, frozen: boolean, byDate: boolean }) {
  const directions = [undefined, 1, 0] as const
  const dates = reactive(directions.map(() => thisMonth(new Date())))
  /** All categories when absent. */
  const typeid = ref<string>()

  const lists = directions.map((isout, tab) => {
    const filter = () => byDate ? { ...dates[tab] } : { typeid: typeid.value }
    const list = usePagingList({ api: frozen ? getFrozenRecordList : getAccountRecordList, option: { params: () => ({ strategy, isout, ...filter() }) } })
    watch(filter, list.handleReset)
    return list
  })

  return { lists, dates, typeid }
}
