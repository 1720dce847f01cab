import type { Sample } from './table'
import { execFileSync } from 'node:child_process'
import { resolve } from 'node:path'
import process from 'node:process'
import { preview } from 'vite'
import { besideTheApp, builds } from '../vite.preview.config'

/** A browser build whose speed is measured. */
export interface Subject {
  name: Sample['subject']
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

/** A page of a phone build: a text that its content holds, and what is seen once that is drawn. */
export interface PhonePage { url: string, text: string, drawn: string }

/** A phone build whose speed is measured. It starts on `home`, and goes on to `goods`. */
export interface PhoneSubject { name: Sample['subject'], folder: string, origin: string, home: PhonePage, goods: PhonePage }

const originOf = async (server: ReturnType<typeof preview>) => (await server).resolvedUrls!.local[0]
const anyPort = { port: 0, host: '127.0.0.1' }

/** The app as it was last built for the demo tenant. */
export const app = async (): Promise<Subject> => ({
  name: 'app',
  origin: await originOf(preview({ configFile: 'vite.preview.config.ts', preview: anyPort })),
  ready: '.tabbar-item',
  drawn: '.layout-blocks img',
  goods: { requests: '**/customer/api/product/list**', card: '.goods-item', end: '都被你看光啦' },
  pages: ['/pages/tabbar/index', '/pages/public/account/appLogin'],
})

/** An app with two empty pages, built with the same packages. */
function buildEmptyApp(platform: 'h5' | 'app') {
  const outDir = resolve('dist/bench', platform)
  execFileSync(resolve('node_modules/.bin/uni'), ['build', '-p', platform], { cwd: 'bench/empty', env: { ...process.env, UNI_OUTPUT_DIR: outDir } })
  return outDir
}

export async function emptyPage(): Promise<Subject> {
  const outDir = buildEmptyApp('h5')
  return {
    name: 'empty',
    origin: await originOf(preview({ configFile: false, root: 'bench/empty', build: { outDir }, preview: anyPort })),
    ready: 'uni-page-body',
    drawn: 'uni-page-body',
    pages: ['/pages/first', '/pages/second'],
  }
}

/** A phone's views read their scripts from its disk, and no cache keeps them compiled. */
const servePhoneBuild = (folder: string) =>
  originOf(preview({ configFile: false, build: { outDir: folder }, plugins: [besideTheApp(folder, 'no-store')], preview: anyPort }))

export async function phoneApp(): Promise<PhoneSubject> {
  const folder = resolve(builds, 'phone')
  return {
    name: 'app',
    folder,
    origin: await servePhoneBuild(folder),
    home: { url: '/pages/tabbar/index', text: 'layout-blocks', drawn: '.layout-blocks .load-image-picture' },
    goods: { url: '/pages/classify/goods/info/index?id=4001', text: '加入购物车', drawn: '[data-test=share]' },
  }
}

export async function emptyPhoneApp(): Promise<PhoneSubject> {
  const folder = buildEmptyApp('app')
  return {
    name: 'empty',
    folder,
    origin: await servePhoneBuild(folder),
    home: { url: '/pages/first', text: '"first"', drawn: 'uni-view' },
    goods: { url: '/pages/second', text: '"second"', drawn: 'uni-view' },
  }
}
