import type { OutputChunk } from 'rollup'
import type { Plugin } from 'vite'
import process from 'node:process'

const script = 'app-service.js'
const pagePrefix = '\0page:'
const stylesPrefix = '\0styles-of:'
const pieceOf = (route: string) => `page-${route.replaceAll('/', '~')}.js`

/** In parentheses a function is compiled as it is first read, and not read again: right for the piece that runs at once. */
function asFunction({ fileName, code }: OutputChunk) {
  const piece = `function (module, exports, require) {${code}\n}`
  return fileName === script ? `(${piece})` : piece
}

/** The pieces as CommonJS modules in one script, each run when it is first required. */
const joined = (pieces: OutputChunk[]) => `(function () {
const pieces = {${pieces.map(piece => `'./${piece.fileName}': ${asFunction(piece)}`).join(',\n')}}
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
    // One Chinese letter makes an engine keep the whole file at two bytes a letter
    config: () => process.env.UNI_PLATFORM === 'app' ? { build: { terserOptions: { format: { ascii_only: true } } } } : undefined,
    configResolved({ build }) { // native views are a second build with this same configuration
      isScriptLayer = process.env.UNI_PLATFORM === 'app' && (build.rollupOptions.output as { format?: string }).format === 'iife'
    },

    // A module of ours heads a page's piece: for a page that heads one itself, the runtime writes its styles in another order
    async resolveId(id, importer) {
      if (id.startsWith(pagePrefix))
        return id
      if (id.startsWith(stylesPrefix))
        return { id: `${stylesPrefix}${(await this.resolve(id.slice(stylesPrefix.length), importer))!.id}.js`, moduleSideEffects: false }
    },
    load(id) {
      if (id.startsWith(pagePrefix))
        return `export { default } from '@/${id.slice(pagePrefix.length, -'.js'.length)}.vue'`
      if (id.startsWith(stylesPrefix))
        return `import ${JSON.stringify(id.slice(stylesPrefix.length, -'.js'.length))}`
    },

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
      // The runtime collects a page's styles along plain imports only. These are said to have no effects, and so are not run.
      const late = id.includes('/src/') && code.match(/(?<=import\(['"])[^'"]+\.vue(?=['"])/g)
      return late ? `${code}\n${late.map(path => `import ${JSON.stringify(stylesPrefix + path)}`).join('\n')}` : undefined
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
