import type { LayoutLink } from '../../src/common/api/layout'
import type { PageUrl } from '../../src/common/navigation/page-url'
import { tabbarPagePath } from '../../src/common/constants'

/** The kinds of links that the page editor makes. */
export const toPage = (linkUrl: PageUrl, linkName = ''): LayoutLink => ({ linkUrl, linkName })
export const toTab = (pageUrl: string): LayoutLink => ({ pageType: 2, type: 2, pageUrl })
/** Stands for whatever URL the demo is served at. */
export const ownHost = 'http://own.host'

/** A page of the demo's file host, as if it were another site. */
export const toSite = (path: string): LayoutLink => ({ isOther: true, linkUrl: `${ownHost}${path}?from=shop&page=showcase` })
export const toForm = (linkUrl: string): LayoutLink => ({ isLayoutForm: true, linkUrl })
export const toPopup = (uid: string): LayoutLink => ({ isPopup: true, linkUrl: uid })
export const toScanner: LayoutLink = { isAppSystemApi: true, appSystemApiType: 1 }
export const toMiniProgram = (originalId: string, path: string): LayoutLink => ({ isMp: true, mpType: 1, originalId, path })

/** The page of the app that a link opens, if it opens one. */
export function pageOf({ pageType, pageUrl = '', isLayoutForm, isOther, linkUrl = '' }: LayoutLink) {
  if (pageType === 2)
    return tabbarPagePath[pageUrl]
  if (isLayoutForm)
    return '/pages/systemPay/layoutForm/index'
  return !isOther && linkUrl.startsWith('/pages/') ? linkUrl : undefined
}

export const toGoods = (id: string) => toPage(`/pages/classify/goods/info/index?id=${id}`)
export const toCategory = (id: string) => toPage(`/pages/classify/detail?categoryOne=${id}`)
export const toZone = (id: string) => toPage(`/pages/classify/detail?subareaId=${id}`)
export const toPreview = (pageId: string | number) => toPage(`/pages/preview/index?id=${pageId}`)
