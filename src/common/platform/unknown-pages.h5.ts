import { openPage } from '@/common/navigation'
import { hasPage } from '@/common/navigation/known-pages'

/** The runtime tells of a page that does not exist only at the start. Typed later, its URL would leave the screen empty. */
export function leaveUnknownPages() {
  addEventListener('hashchange', () => {
    const url = location.hash.slice(1)
    const isStart = /^\/?(?:\?|$)/.test(url)
    if (!isStart && !hasPage(url))
      openPage('/pages/splash', 'reLaunch')
  })
}
