import type { GoodsQuery } from '@/common/api/goods'
import { reactive } from 'vue'
import { getGoodsList } from '@/common/api/goods'
import { useWaterfallPaging } from '@/common/hooks/paging'

/** The goods that answer a question. Once the question changes, nothing of the old answer stays on screen. */
export function useFoundGoods(question: () => GoodsQuery) {
  const { leftList, rightList, status, handleQueryPage, handleRefresh } = useWaterfallPaging({ api: getGoodsList, option: { params: question } })

  return reactive({
    left: leftList,
    right: rightList,
    status,
    more: () => handleQueryPage(),
    ask() {
      leftList.value = []
      rightList.value = []
      handleRefresh()
    },
  })
}
