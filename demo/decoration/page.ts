import type { LayoutItem, LayoutPage } from '../../src/common/api/layout'
import type { Plain } from '../../src/common/utils/code'

/** A described page, as the server sends it. */
export function page(pageId: number, pageName: string, pageType: number, layout: LayoutItem[]): Plain<LayoutPage> {
  return { pageId, pageName, pageType, text: { pageLayout: JSON.stringify(layout) } }
}
