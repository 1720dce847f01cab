import type { Component } from 'vue'
import { defineAsyncComponent } from 'vue'

const pathOf = (folder: string) => `../list/${folder}/${folder}.vue`
const blocks: Record<string, (() => Component) | undefined> = {}

// A browser fetches the blocks of the page it shows, and no others. A phone has them all, and runs each at its first use.
// The folders left out hold no blocks, only parts that blocks import.
// #ifdef H5
for (const [path, loader] of Object.entries(import.meta.glob<Component>(['../list/*/*.vue', '!../list/{block-frame,carousel,goods-list,hot-zones,tab-strip,ticker}/*'], { import: 'default' }))) {
  const block = defineAsyncComponent({
    loader,
    onError: (_, retry, fail, attempts) => attempts < 3 ? setTimeout(retry, 1000 * attempts) : fail(),
  })
  blocks[path] = () => block
}
// #endif
// #ifndef H5
Object.assign(blocks, import.meta.glob(['../list/*/*.vue', '!../list/{block-frame,carousel,goods-list,hot-zones,tab-strip,ticker}/*'], { query: '?late', import: 'default', eager: true }))
// #endif

/** The component of a block by its folder in components/list. */
export const blockComponent = (folder: string) => blocks[pathOf(folder)]?.()
