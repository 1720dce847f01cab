import type { Plugin } from 'vite'
import process from 'node:process'

const moves = ['navigateTo', 'switchTab', 'reLaunch', 'navigateBack']

/** The browser build has no global `uni`. The demo build exposes it, so that a test can navigate without a reload, as on a phone. */
export function appHandle(): Plugin {
  return {
    name: 'app-handle',
    enforce: 'pre',
    apply: (_, { mode }) => mode === 'demo' && process.env.UNI_PLATFORM === 'h5',
    transform(code, id) {
      if (id.endsWith('/src/common/start-up.ts'))
        return `${code}\nwindow.demoApp = { pages: () => getCurrentPages(), ${moves.map(name => `${name}: options => uni.${name}(options)`).join(', ')} }\n`
    },
  }
}
