import type { OutputChunk, PluginContext } from 'rollup'
import type { Plugin } from 'vite'
import process from 'node:process'
import shared from '@dcloudio/uni-cli-shared'

const script = 'app-service.js'
const headPrefix = '\0head:'
const stylesPrefix = '\0styles-of:'
const latePrefix = '\0late:'

/** `import late from './block.vue?late'` gives a function that runs the component's piece and returns it, with no promise. */
const lateQuery = '?late'

/** The runtime collects a page's styles along plain imports only. This one is said to have no effects, and so is not run. */
const stylesOf = (path: string) => `import ${JSON.stringify(stylesPrefix + path)}`

const pieceOf = (path: string) => `${path.replaceAll('/', '~')}.js`

/** Makes a piece of a component, named by its path in src, and gives the code that runs it. */
function requirePiece(bundler: PluginContext, path: string, importer: string) {
  const fileName = pieceOf(path)
  bundler.emitFile({ type: 'chunk', id: `${headPrefix}${path}.js`, fileName, preserveSignature: 'allow-extension', implicitlyLoadedAfterOneOf: [importer] })
  return `require('./${fileName}')`
}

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
 * loaded by `import()` or with `?late` stands in there as a piece that runs at its first use.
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

    resolveId: {
      order: 'pre',
      async handler(id, importer) {
        const pathOf = async (source: string) => (await this.resolve(source, importer))!.id
        if (id.startsWith(headPrefix) || id.startsWith(latePrefix))
          return id
        if (id.startsWith(stylesPrefix))
          return { id: `${stylesPrefix}${await pathOf(id.slice(stylesPrefix.length))}.js`, moduleSideEffects: false }
        if (id.endsWith(lateQuery))
          return `${latePrefix}${await pathOf(id.slice(0, -lateQuery.length))}.js`
      },
    },

    load(id) {
      const [, prefix, path] = /^(\0[\w-]+:)(.+)\.js$/.exec(id) ?? []
      // A module of ours heads a piece: for a page that heads one itself, the runtime writes its styles in another order
      if (prefix === headPrefix)
        return `export { default } from '@/${path}.vue'`
      if (prefix === stylesPrefix)
        return `import ${JSON.stringify(path)}`
      if (prefix === latePrefix)
        return `${stylesOf(path)}\nexport default () => ${requirePiece(this, path.replace(/^.*\/src\/|\.vue$/g, ''), id)}.default`
    },

    transform(code, id) {
      if (!isScriptLayer)
        return
      if (id.endsWith('pages-json-js')) {
        // No promise, but a `then` that calls back at once: the page is in the stack when the navigation returns
        return code.replace(/^import \w+ from .*$/gm, '').replace(/__definePage\('(.+?)',\w+\)/g, (_, route) =>
          `__definePage('${route}', () => ({ then: use => use(${requirePiece(this, route, id)}) }))`)
      }
      const late = id.includes('/src/') && code.match(/(?<=import\(['"])[^'"]+\.vue(?=['"])/g)
      return late ? `${code}\n${late.map(stylesOf).join('\n')}` : undefined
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
        const { pages } = shared.parsePagesJsonOnce(process.env.UNI_INPUT_DIR!, 'app')
        const page = pages.find(({ path, style }: { path: string, style: { isNVue?: boolean } }) => !style.isNVue && !bundle[pieceOf(path)])
        if (page)
          this.error(`${page.path} would not run on its own: the runtime's page table has changed, and the replacement above misses it.`)
        const pieces = Object.values(bundle).filter(file => file.type === 'chunk')
        const main = bundle[script] as OutputChunk
        main.code = `${banner};${joined(pieces)}`
        pieces.filter(piece => piece !== main).forEach(({ fileName }) => delete bundle[fileName])
      },
    },
  }
}
