import type { UserOptions } from '@uni-helper/vite-plugin-uni-pages'
import process from 'node:process'
import { fileURLToPath } from 'node:url'
import uniPlugin from '@dcloudio/vite-plugin-uni'
import uniPages, { PageContext } from '@uni-helper/vite-plugin-uni-pages'
import unocss from 'unocss/vite'
import { defineConfig, loadEnv } from 'vite'
import { joinFirstPages } from './build/first-pages'
import { checkNativeViews } from './build/native-views'
import { oneScriptOnPhones } from './build/one-script'
import { pageTitles, takeTitleKeys } from './build/page-titles'
import { attachTabbar } from './build/tabbar-views'
import { demoTenant } from './demo/plugin'

const uni = (uniPlugin as unknown as { default: typeof uniPlugin }).default
const root = fileURLToPath(new URL('.', import.meta.url))

const pages: UserOptions = {
  dts: 'src/pages.d.ts',
  exclude: ['**/components/**'],
  homePage: 'pages/splash',
  onAfterMergePageMetaData(table) {
    takeTitleKeys(table)
    attachTabbar(table)
  },
}

/** The runtime reads the page table before the plugin writes it: one from before a page was moved would fail the build. */
async function writePageTable() {
  const table = new PageContext(pages, root)
  table.withUniPlatform = true
  await table.updatePagesJSON()
}

/** `const { size = 2 } = defineProps()` follows its props, with its defaults: what later versions of Vue do by themselves. */
const vueOptions = { script: { propsDestructure: true } }

export default defineConfig(async ({ mode }) => {
  if (!loadEnv(mode, root).VITE_API_BASE)
    throw new Error(`No API address: set VITE_API_BASE in .env.${mode} (see "Settings" in the README), or build the demo with --mode demo.`)
  await writePageTable()

  return {
    plugins: [joinFirstPages(), uniPages(pages), pageTitles(), unocss(), uni({ vueOptions }), oneScriptOnPhones(), checkNativeViews(), demoTenant()],
    css: { preprocessorOptions: { scss: { silenceDeprecations: ['legacy-js-api', 'import', 'if-function', 'global-builtin', 'color-functions'] } } },
    optimizeDeps: { include: ['xss'], exclude: ['sard-uniapp'] }, // its tags and its functions have to share their state
    server: { port: Number(process.env.PORT) || 5173 },
  }
})
