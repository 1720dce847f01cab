import type { OutputChunk } from 'rollup'
import type { Plugin } from 'vite'
import process from 'node:process'

const script = 'app-service.js'
const pagePrefix = '\0page:'
const pieceOf = (route: string) => `page-${route.replaceAll('/', '~')}.js`

/** The pieces as CommonJS modules in one script, each run when it is first required. */
const joined = (pieces: OutputChunk[]) => `(function () {
const pieces = {${pieces.map(({ fileName, code }) => `'./${fileName}': function (module, exports, require) {${code}\n}`).join(',\n')}}
const modules = { vue: { exports: Vue }, '@vue/shared': { exports: uni.VueShared } }
function load(name) {
  if (!modules[name]) pieces[name](modules[name] = { exports: {} }, modules[name].exports, load)
  return modules[name].exports
}
load('./${script}')
})()`

/**
 * A phone loads its script from one file, and would run all of it at the start. With this, each page and whatever is
 * loaded by `import()` stands in there as a piece that runs at its first use.
 */
export function oneScriptOnPhones(): Plugin {
  let banner = ''
  let isScriptLayer = false
  return {
    name: 'one-script-on-phones',
    configResolved({ build }) { // native views are a second build with this same configuration
      isScriptLayer = process.env.UNI_PLATFORM === 'app' && (build.rollupOptions.output as { format?: string }).format === 'iife'
    },

    // A module of ours heads a page's piece: for a page that heads one itself, the runtime writes its styles in another order
    resolveId: id => id.startsWith(pagePrefix) ? id : undefined,
    load: id => id.startsWith(pagePrefix) ? `export { default } from '@/${id.slice(pagePrefix.length, -'.js'.length)}.vue'` : undefined,

    transform(code, id) {
      if (!isScriptLayer)
        return
      if (id.endsWith('pages-json-js')) {
        return code.replace(/^import \w+ from .*$/gm, '').replace(/__definePage\('(.+?)',\w+\)/g, (_, route) => {
          this.emitFile({ type: 'chunk', id: `${pagePrefix}${route}.js`, fileName: pieceOf(route), preserveSignature: 'allow-extension', implicitlyLoadedAfterOneOf: [id] })
          // No promise, but a `then` that calls back at once: the page is in the stack when the navigation returns
          return `__definePage('${route}', () => ({ then: use => use(require('./${pieceOf(route)}')) }))`
        })
      }
      // The runtime collects a page's styles along plain imports only
      const late = id.includes('/src/') && code.match(/(?<=import\()(['"])[^'"]+\.vue\1/g)
      return late ? `${code}\n${late.map(path => `import ${path}`).join('\n')}` : undefined
    },

    outputOptions(options) {
      if (!isScriptLayer)
        return
      banner = String(options.banner)
      return {
        ...options,
        format: 'cjs',
        banner: '',
        exports: 'named',
        dynamicImportInCjs: false,
        manualChunks: undefined,
        chunkFileNames: '[hash].js',
        // The engine still reads the whole file at the start: no piece says more than it must
        hoistTransitiveImports: false,
        minifyInternalExports: true,
      }
    },

    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        if (!isScriptLayer)
          return
        const pieces = Object.values(bundle).filter(file => file.type === 'chunk')
        const main = bundle[script] as OutputChunk
        main.code = `${banner};${joined(pieces)}`
        pieces.filter(piece => piece !== main).forEach(({ fileName }) => delete bundle[fileName])
      },
    },
  }
}
