export { $pageLoad } from './page-load'
export type { ListStatus, Paging } from './types'
export { usePagingList } from './use-paging-list'
export { useWaterfallPaging } from './use-waterfall-paging'
