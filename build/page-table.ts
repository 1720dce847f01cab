import type { UserOptions } from '@uni-helper/vite-plugin-uni-pages'
import { fileURLToPath } from 'node:url'
import { PageContext } from '@uni-helper/vite-plugin-uni-pages'
import { takeTitleKeys } from './page-titles'
import { attachTabbar } from './tabbar-views'

export const pageOptions: UserOptions = {
  dts: 'src/pages.d.ts',
  exclude: ['**/components/**'],
  homePage: 'pages/splash',
  onAfterMergePageMetaData(table) {
    takeTitleKeys(table)
    attachTabbar(table)
  },
}

/** Writes src/pages.json and the routes' types, src/pages.d.ts, from the pages' own records. */
export async function writePageTable() {
  const table = new PageContext(pageOptions, fileURLToPath(new URL('..', import.meta.url)))
  table.withUniPlatform = true
  await table.updatePagesJSON()
}
