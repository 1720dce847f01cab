import { reactive } from 'vue'
import { searchStoreList } from '@/common/api/stores'
import { usePagingList } from '@/common/hooks/paging'

/** Stores that go by a name, or sell something that does. */
export function useFoundStores(keyword: () => string | undefined) {
  const { list, status, handleQueryPage, handleRefresh } = usePagingList({
    api: searchStoreList,
    option: { params: () => ({ keyword: keyword() }), responseKey: 'data.rows', totalKey: 'data.total' },
  })

  return reactive({
    list,
    status,
    more: () => handleQueryPage(),
    ask() {
      list.value = []
      handleRefresh()
    },
  })
}
