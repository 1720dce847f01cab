import { topPage } from '@/common/navigation/top-page'

/** Rows are asked for this many pixels before they are seen. */
const distance = 800

/** Whether the end of a list is on the screen or little below it. The end of a covered page is nowhere. */
export function isEndNear(id: string) {
  return new Promise<boolean>((resolve) => {
    const page = topPage() as { $page?: { meta: { isNVue?: boolean } } } | undefined
    // A browser may be on its way to the next page. A native page on top makes the query fail.
    if (!page || page.$page?.meta.isNVue)
      return resolve(false)
    // Not "in" its component: a phone fails to find one that is just going
    uni.createSelectorQuery().select(`#${id}`).boundingClientRect((end) => {
      const { top = 0, height = 0 } = (end ?? {}) as UniApp.NodeInfo
      resolve(height > 0 && top < uni.getSystemInfoSync().windowHeight + distance)
    }).exec()
  })
}
