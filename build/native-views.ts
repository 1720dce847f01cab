import type { Plugin } from 'vite'
import process from 'node:process'

/** The phone build finds a native view's script by its file name, and silently leaves out one of another name. */
export function checkNativeViews(): Plugin {
  return {
    name: 'check-native-views',
    generateBundle(_, bundle) {
      if (process.env.UNI_COMPILER !== 'nvue')
        return
      for (const file of Object.values(bundle)) {
        const view = file.type === 'chunk' && file.moduleIds.find(id => id.endsWith('.nvue'))
        if (view && !Object.keys(bundle).some(name => view.endsWith(`/src/${name.replace(/\.js$/, '.nvue')}`)))
          this.error(`${view} would be missing on the phone: it shares a module with something that it loads by import().`)
      }
    },
  }
}

/** A native view cannot load the text tables. With this, `$t` works in whatever it imports, and the tables stay out of it. */
export function translateNativeViews(): Plugin {
  return {
    name: 'translate-native-views',
    enforce: 'pre',
    load: id => process.env.UNI_COMPILER === 'nvue' && id.endsWith('/src/common/messages/index.ts') ? `export * from './native-view'` : undefined,
  }
}
