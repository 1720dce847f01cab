import { execFileSync } from 'node:child_process'
import { resolve } from 'node:path'
import process from 'node:process'
import { preview } from 'vite'

/** Something whose speed is measured. */
export interface Subject {
  name: string
  origin: string
  /** What is on screen once it can be used. */
  ready: string
  /** Parts of its first page: whichever is seen first shows that it is drawn. */
  drawn: string
  /** A list of goods on its first page: what asks for them, a card, and the text below the last one. */
  goods?: { requests: string, card: string, end: string }
  /** Two of its pages, to go back and forth between. */
  pages: [string, string]
}

const originOf = async (server: ReturnType<typeof preview>) => (await server).resolvedUrls!.local[0]
const anyPort = { port: 0, host: '127.0.0.1' }

/** The app as it was last built for the demo tenant. */
export const app = async (): Promise<Subject> => ({
  name: 'app',
  origin: await originOf(preview({ configFile: 'vite.preview.config.ts', preview: anyPort })),
  ready: '.tabbar-item',
  drawn: '.layout-blocks img',
  goods: { requests: '**/customer/api/product/list**', card: '.goods-item', end: '都被你看光啦' },
  pages: ['/pages/tabbar/index', '/pages/404'],
})

/** An empty page of the same runtime, built with the same packages. */
export async function emptyPage(): Promise<Subject> {
  const outDir = resolve('dist/bench/empty')
  execFileSync(resolve('node_modules/.bin/uni'), ['build'], { cwd: 'bench/empty', env: { ...process.env, UNI_OUTPUT_DIR: outDir } })
  return {
    name: 'empty page',
    origin: await originOf(preview({ configFile: false, root: 'bench/empty', build: { outDir }, preview: anyPort })),
    ready: 'uni-page-body',
    drawn: 'uni-page-body',
    pages: ['/pages/first', '/pages/second'],
  }
}
