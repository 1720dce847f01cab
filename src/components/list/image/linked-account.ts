import type { LayoutLink } from '@/common/api/layout'
import { isCode } from '@/common/utils/code'
import { withQuery } from '@/common/utils/query'

/** Tells the page behind a link which of the shopper's accounts it is about. Other links than to pages have no room for it. */
export function withAccount(link: LayoutLink | undefined, account: string | undefined) {
  const isPage = link?.linkUrl && !link.isPopup && !link.isLayoutForm && !link.isMp && !link.isAppSystemApi && !isCode(link.pageType, 2)
  return isPage && account ? { ...link, linkUrl: withQuery(link.linkUrl!, { account }) } : link
}
