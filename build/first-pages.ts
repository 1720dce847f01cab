import type { ManualChunkMeta } from 'rollup'
import type { Plugin } from 'vite'

const usualBlocks = ['blank', 'button-group', 'collage', 'goods-banner', 'goods-recommend', 'image', 'img-advert', 'img-banner', 'notice', 'search', 'seckill', 'whole-goods']

/** The first pages a visitor sees, in order: each gets one chunk, with all that it needs and the earlier ones lack. */
const firstPages = {
  splash: /src\/pages\/splash\.vue/,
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
