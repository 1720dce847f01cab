import process from 'node:process'
import { fileURLToPath } from 'node:url'
import uniPlugin from '@dcloudio/vite-plugin-uni'
import uniPages from '@uni-helper/vite-plugin-uni-pages'
import unocss from 'unocss/vite'
import { defineConfig, loadEnv } from 'vite'
import { appHandle } from './build/app-handle'
import { joinFirstPages } from './build/first-pages'
import { checkNativeViews, translateNativeViews } from './build/native-views'
import { oneScriptOnPhones } from './build/one-script'
import { ownEditor } from './build/own-editor'
import { pageOptions, writePageTable } from './build/page-table'
import { pageTitles } from './build/page-titles'
import { demoTenant } from './demo/plugin'

const uni = (uniPlugin as unknown as { default: typeof uniPlugin }).default
const root = fileURLToPath(new URL('.', import.meta.url))

/** `const { size = 2 } = defineProps()` follows its props, with its defaults: what later versions of Vue do by themselves. */
const vueOptions = { script: { propsDestructure: true } }

export default defineConfig(async ({ mode }) => {
  if (!loadEnv(mode, root).VITE_API_BASE)
    throw new Error(`No API address: set VITE_API_BASE in .env.${mode} (see "Settings" in the README), or build the demo with --mode demo.`)
  await writePageTable() // the runtime reads it before the plugin writes it: one from before a page was moved would fail the build

  return {
    plugins: [appHandle(), joinFirstPages(), uniPages(pageOptions), pageTitles(), unocss(), uni({ vueOptions }), oneScriptOnPhones(), checkNativeViews(), translateNativeViews(), ownEditor(), demoTenant()],
    css: { preprocessorOptions: { scss: { silenceDeprecations: ['legacy-js-api', 'import', 'if-function', 'global-builtin', 'color-functions'] } } },
    optimizeDeps: {
      include: ['big.js', 'fflate', 'uqr', 'xss'], // one that is only found when a page needs it reloads the app
      exclude: ['sard-uniapp'], // its tags and its functions have to share their state
    },
    server: { port: Number(process.env.PORT) || 5173 },
  }
})
