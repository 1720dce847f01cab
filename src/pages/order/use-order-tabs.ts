import { onShow } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { getOrderList } from '@/common/api/orders'
import { usePagingList } from '@/common/hooks/paging'
import { $t } from '@/common/messages'
import { orderTabs, tabAsked } from '@/common/orders'
import { useInitStore, useOrderStore } from '@/common/stores'

const listOf = ({ filter }: typeof orderTabs[number]) => reactive(usePagingList({ api: getOrderList, option: { params: filter }, pageSize: 10 }))

/** The order list: one list for each tab, all of them kept while the page lives. */
export function useOrderTabs() {
  const init = useInitStore()
  const dictionary = useOrderStore()
  const lists = orderTabs.map(listOf)
  const current = ref(0)
  /** Tabs whose orders may have changed since they were read. */
  const outdated = new Set<number>()

  function choose(index: number) {
    current.value = index
    const list = lists[index]
    if (list.isEmpty && !list.showLoad)
      list.handleRefresh()
    else if (outdated.has(index))
      list.handleUpdate()
    outdated.delete(index)
  }

  /** An order has changed: the rows on screen are read again at once, the others when their tab is chosen. */
  function update() {
    orderTabs.forEach((_, index) => outdated.add(index))
    choose(current.value)
  }

  let isBack = false
  onShow(() => {
    if (!dictionary.orderStatusText.length)
      dictionary.getOrderStatusText().catch(() => {})
    if (isBack)
      update()
    isBack = true
  })

  return {
    titles: computed(() => orderTabs.map(({ label }, index) => (index > 0 && index < 5 && init.orderIconText[index - 1]) || $t(label))),
    lists,
    current,
    open: (type: unknown) => choose(tabAsked(type)),
    choose,
    update,
  }
}
