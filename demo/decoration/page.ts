import type { LayoutItem, LayoutPage } from '../../src/common/api/layout'

/** A described page, as the server sends it. */
export function page(pageId: number, pageName: string, pageType: number, layout: LayoutItem[]): LayoutPage {
  return { pageId, pageName, pageType, text: { pageLayout: JSON.stringify(layout) } }
}
