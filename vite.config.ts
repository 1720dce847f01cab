import process from 'node:process'
import { fileURLToPath } from 'node:url'
import shared from '@dcloudio/uni-cli-shared'
import uniPlugin from '@dcloudio/vite-plugin-uni'
import uniPages from '@uni-helper/vite-plugin-uni-pages'
import unocss from 'unocss/vite'
import { defineConfig, loadEnv } from 'vite'
import { appHandle } from './build/app-handle'
import { checkSettings } from './build/check-settings'
import { dynamicSlots } from './build/dynamic-slots'
import { joinFirstPages, preloadFirstPages } from './build/first-pages'
import { checkNativeViews, translateNativeViews } from './build/native-views'
import { oldestPhones } from './build/oldest-phones'
import { oneScriptOnPhones } from './build/one-script'
import { ownEditor } from './build/own-editor'
import { pageOptions, writePageTable } from './build/page-table'
import { pageTitles } from './build/page-titles'
import { plainViews } from './build/plain-views'
import { silentPictures } from './build/silent-pictures'
import { demoTenant } from './demo/plugin'

const uni = (uniPlugin as unknown as { default: typeof uniPlugin }).default
const root = fileURLToPath(new URL('.', import.meta.url))

/** Made anew for each build, since the runtime's plugin adds to it. */
const vueOptions = () => ({
  // `const { size = 2 } = defineProps()` follows its props, with its defaults: what later versions of Vue do by themselves
  script: { propsDestructure: true },
  template: { compilerOptions: { nodeTransforms: [silentPictures, ...process.env.UNI_PLATFORM === 'h5' ? [plainViews] : [], dynamicSlots] } },
})

export default defineConfig(async ({ mode, command }) => {
  const env = loadEnv(mode, root)
  if (!env.VITE_API_BASE)
    throw new Error(`No API address: set VITE_API_BASE in .env.${mode}.local (see "Build it for a shop" in the README), or build the demo with --mode demo.`)
  if (command === 'build' && mode !== 'demo')
    checkSettings(env, process.env.UNI_PLATFORM !== 'h5')
  await writePageTable() // the runtime reads it before the plugin writes it: one from before a page was moved would fail the build

  return {
    plugins: [
      appHandle(), // lets tests navigate in the browser build
      joinFirstPages(), // what a visitor sees first comes in few files …
      preloadFirstPages(), // … and all at once
      uniPages(pageOptions), // the page table, from the pages' own `definePage`
      pageTitles(), // the keys of the pages' titles, for the app
      unocss(), // styles from class names
      uni({ vueOptions: vueOptions() }), // the runtime
      oneScriptOnPhones(), // a page's script runs when the page is first opened
      checkNativeViews(), // the runtime leaves some out without a word
      translateNativeViews(), // `$t` without the text tables, which they cannot load
      ownEditor(), // the browser's editor asks no public host for its scripts
      demoTenant(), // the server side of `npm start`
    ],
    build: { target: oldestPhones },
    define: { 'import.meta.env.ANDROID_TARGET_LEVEL': shared.parseManifestJsonOnce(`${root}src`)['app-plus'].distribute.android.targetSdkVersion },
    json: { stringify: true }, // the text tables: an engine skips a string faster than an object, and reads JSON faster than code
    css: { preprocessorOptions: { scss: { silenceDeprecations: ['legacy-js-api', 'import', 'if-function', 'global-builtin', 'color-functions'] } } },
    optimizeDeps: {
      include: ['big.js', 'fflate', 'uqr', 'xss'], // one that is only found when a page needs it reloads the app
      exclude: ['sard-uniapp'], // its tags and its functions have to share their state
    },
    server: { port: Number(process.env.PORT) || 5173 },
  }
})
