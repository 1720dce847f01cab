import type { ManualChunkMeta, OutputBundle, OutputChunk } from 'rollup'
import type { HtmlTagDescriptor, Plugin } from 'vite'
import process from 'node:process'

const usualBlocks = ['blank', 'button-group', 'collage', 'goods-banner', 'goods-recommend', 'image', 'img-advert', 'img-banner', 'notice', 'search', 'seckill', 'whole-goods']

/** The first pages a visitor sees, in order: each gets one chunk, with all that it needs and the earlier ones lack. */
const firstPages = {
  splash: /src\/(?:pages\/splash\.vue|common\/utils\/map\/services\.ts)/, // with what every start loads
  home: new RegExp(`src/(?:pages/tabbar/index|components/list/(?:${usualBlocks.join('|')})/[a-z-]+)\\.vue`),
}

/** A smaller piece joins another that the same pages need. */
const smallestFileBytes = 10_000

/** By default the bundler splits the home page into dozens of chunks, by the pages that share each module. */
export function joinFirstPages(): Plugin {
  return {
    name: 'join-first-pages',
    apply: 'build',
    onLog: (_, { code }) => code !== 'OPTIMIZE_CHUNK_STATUS', // its counts of joined files read like a warning
    outputOptions(options) {
      if (options.format !== 'es')
        return
      let files: Map<string, string> | undefined
      return {
        ...options,
        experimentalMinChunkSize: smallestFileBytes,
        onlyExplicitManualChunks: true,
        manualChunks: (id, modules) => (files ??= assign(modules)).get(id),
      }
    },
  }
}

const isFirstPage = (file: OutputBundle[string]): file is OutputChunk => file.type === 'chunk' && file.name in firstPages

/** Chromium then compiles the whole file as it arrives, beside the page, and not each function when the page waits for it. */
const compileHint = '//# allFunctionsCalledOnLoad'

/** What the first pages need is fetched beside the app's own script, and not one file after the other as it is asked for. */
export function preloadFirstPages(): Plugin {
  const link = (file: string, kind: object): HtmlTagDescriptor => ({ tag: 'link', injectTo: 'head', attrs: { ...kind, crossorigin: true, href: `./${file}` } })
  return {
    name: 'preload-first-pages',
    apply: (_, { command }) => command === 'build' && process.env.UNI_PLATFORM === 'h5',
    transformIndexHtml: {
      order: 'post',
      handler: (_, { bundle = {} }) => [
        ...Object.values(bundle).filter(isFirstPage).flatMap(({ fileName, viteMetadata }) => [
          link(fileName, { rel: 'modulepreload' }),
          ...Array.from(viteMetadata!.importedCss, styles => link(styles, { rel: 'stylesheet' })),
        ]),
        ...Object.keys(bundle).filter(name => /iconfont.*\.ttf$/.test(name)).map(font => link(font, { rel: 'preload', as: 'font' })),
      ],
    },
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type === 'chunk' && (file.isEntry || file.name in firstPages))
            file.code = `${compileHint}\n${file.code}`
        }
      },
    },
  }
}

/** The file of each module that the app starts with, or one of its first pages. */
function assign({ getModuleIds, getModuleInfo }: ManualChunkMeta) {
  const files = new Map<string, string>()
  function take(id: string, file: string) {
    if (files.has(id))
      return
    files.set(id, file)
    getModuleInfo(id)?.importedIds.forEach(needed => take(needed, file))
  }
  const ids = [...getModuleIds()]
  ids.filter(id => getModuleInfo(id)?.isEntry).forEach(id => take(id, 'app'))
  for (const [file, begins] of Object.entries(firstPages))
    ids.filter(id => begins.test(id)).forEach(id => take(id, file))
  return files
}
