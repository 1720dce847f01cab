// Opens every route in one running app, and says what is wrong with each. `ROUTES=wallet` walks only those that match,
// `PICTURES=folder` keeps a picture of each.
import type { Page } from 'playwright-core'
import type { Books } from '../../demo/areas/books'
import type { Fault } from '../../demo/faults'
import { readFileSync } from 'node:fs'
import process from 'node:process'
import { setTimeout as sleep } from 'node:timers/promises'
import { inject, vi } from 'vitest'
import { routeUrls } from './routes'

/** The app on a phone or in a browser, started, with the demo's shopper logged in. */
export interface WalkedApp {
  books: Books
  arm: (faults: Fault[]) => Promise<unknown>
  /** Calls `uni[kind]`, and waits until it has moved. */
  move: (kind: 'navigateTo' | 'switchTab' | 'reLaunch' | 'navigateBack', url?: string) => Promise<unknown>
  /** The routes of the page stack. */
  stack: () => Promise<string[]>
  screen: () => Promise<Page>
  hasOpenRequests: () => boolean
  /** The network comes back. */
  reconnect: () => unknown
  /** Whether the runtime's own bar has a way back. */
  hasSystemBar: () => Promise<boolean>
  /** Errors, unknown operations and foreign hosts since the last call. */
  takeFaults: () => string[]
}

/** What a server can do to every request of a page. */
export const spoils = {
  'null for data': { answer: { code: 200, msg: '', data: null, rows: null } },
  'null for lists': { nullLists: 0 },
  'null for the lists of rows': { nullLists: 1 },
  'a refusal': { answer: { code: 500, msg: '系统繁忙' } },
  'no response': { drop: true },
} satisfies Record<string, Omit<Fault, 'path'>>

type Spoil = typeof spoils[keyof typeof spoils]

/** Where the server says null there is none: only what it has not answered may stay unknown. */
const withoutAnswer: (Spoil | undefined)[] = [spoils['a refusal'], spoils['no response']]

/** They name the amount of one order or payment, which is no 0 when its record is missing. */
const withAmount = ['pages/nearby/order/success', 'pages/order/refund/apply', 'pages/systemPay/brandAggregation/pay']

/** It asks for nothing, so it lies beneath the others. */
const base = 'pages/public/account/forget'

const isTab = (route: string) => route.startsWith('pages/tabbar/')

/** Pages whose work is to lead on; the page of a closed shop leads home while the shop is open. */
export const passing = ['pages/splash', 'pages/nearby/pay', 'pages/404']

/** What a link could have a page say. The walk opens the pages as a link does, so none of it may show. */
const strangersWords = '陌生人的话'

function withStrangersWords(url: string) {
  const fields = ['msg', 'title', 'pageTitle', 'name', 'account'].filter(name => !new RegExp(`[?&]${name}=`).test(url))
  return `${url}${url.includes('?') ? '&' : '?'}${fields.map(name => `${name}=${encodeURIComponent(strangersWords)}`).join('&')}`
}

const modules = Object.keys(JSON.parse(readFileSync('src/common/messages/zh_CN.json', 'utf8'))).filter(name => !name.includes('.'))
const rawKey = `\\b(?:${[...modules, 'app', 'payment', 'checkout', 'orders'].join('|')})\\.(?!com\\b|cn\\b)[a-zA-Z\\u4e00-\\u9fff]+`
const leak = `${rawKey}|undefined|NaN|\\bnull\\b|\\[object Object\\]|Invalid Date|\\{\\w+\\}|${strangersWords}`

/** Runs in the page. */
function inspect(leak: string) {
  const body = document.querySelector<HTMLElement>('uni-page-body') ?? document.body
  const isSeen = (element: Element) => {
    const { width, height, left, right } = element.getBoundingClientRect()
    return width > 0 && height > 0 && right > 1 && left < innerWidth - 1
  }
  const shows = (selector: string) => [...document.querySelectorAll(selector)].some(isSeen)
  // eslint-disable-next-line unicorn/prefer-dom-node-text-content -- only what is drawn counts
  const text = body.innerText.trim()
  const placeholders = [...body.querySelectorAll('input, textarea')].map(field => (field as HTMLInputElement).value)
  return {
    shape: `${body.querySelectorAll('*').length} ${text.replace(/\d/g, '')}`,
    isBlank: !text && !shows('iframe, uni-web-view, uni-canvas, uni-page-body img, #app img'),
    isLoading: shows('.loader-ring, .load-more-square, [data-test="skeleton"], .uni-loading, .sar-skeleton, .rounded-8rpx.bg-page:empty'),
    hasFailed: shows('[data-test="failed"]'),
    hasPlaceholders: shows('.is-placeholder'),
    hasOwnWayBack: shows('[data-test="back"]'),
    // What a screen reader stumbles over
    hasNamelessPicture: [...document.querySelectorAll('img:not([alt])')].some(picture => !picture.closest('[aria-hidden="true"]')),
    hasLostTab: [...document.querySelectorAll('[role="tab"]')].some(tab => !tab.closest('[role="tablist"]')),
    hasUnknown: text.includes('--') || shows('[data-test="chart"]:empty'),
    leaked: new RegExp(leak).exec([document.title, text, ...placeholders].join('\n'))?.[0],
  }
}

const glanceMs = 80
const patienceMs = 10_000
/** On a busy machine one glance at a long page can take all of that time. */
const leastGlances = 10

/** What is wrong with the page on screen once it has come to rest. What may still mend itself gets time to. */
async function judge(app: WalkedApp, route: string, spoil?: Spoil) {
  const isSpoilt = !!spoil
  const isAnswered = !withoutAnswer.includes(spoil)
  const deadline = Date.now() + patienceMs
  let former = ''
  for (let glances = 1; ; glances++) {
    await sleep(glanceMs)
    const isAsking = app.hasOpenRequests()
    const top = (await app.stack()).at(-1) ?? ''
    const seen = await (await app.screen()).evaluate(inspect, leak)
    const isAtRest = !isAsking && !app.hasOpenRequests() && seen.shape === former
    former = seen.shape
    const problems = Object.entries({
      'never comes to rest': !isAtRest,
      'stays blank': seen.isBlank,
      'loads for ever': seen.isLoading,
      'has failed': seen.hasFailed && !isSpoilt,
      'takes none for unknown': seen.hasUnknown && isAnswered && !withAmount.includes(route),
      'stays grey': seen.hasPlaceholders && isAnswered,
      [`shows "${seen.leaked}"`]: seen.leaked,
      'has a picture without an alt': seen.hasNamelessPicture,
      'has a tab outside a tab list': seen.hasLostTab,
      [`went on to ${top}`]: passing.includes(route) ? top === route : top !== route && !isSpoilt,
      'has no way back': top === route && !isTab(top) && !seen.hasOwnWayBack && !await app.hasSystemBar(),
    }).filter(([, holds]) => holds).map(([problem]) => problem)
    if (!problems.length || (Date.now() > deadline && glances >= leastGlances))
      return problems
  }
}

/** A move ends before its page is drawn, and a page that is drawn late would stand on top of the next one. */
export async function returnToBase(app: WalkedApp) {
  const stack = await app.stack()
  await (stack.length === 2 && stack[0] === base ? app.move('navigateBack') : app.move('reLaunch', `/${base}`))
  await vi.waitUntil(async () => (await app.stack()).join() === base, { timeout: patienceMs * 3, interval: 20 })
}

export async function leaveAndReturn(app: WalkedApp) {
  const depth = (await app.stack()).length
  await app.move('navigateTo', `/${base}`)
  await app.move('navigateBack')
  await vi.waitUntil(async () => (await app.stack()).length === depth, { timeout: patienceMs * 3, interval: 20 })
}

export const routesToWalk = (app: WalkedApp) => routeUrls(app.books, inject('origin'), process.env.ROUTES)

export const openRoute = (app: WalkedApp, route: string, url: string) =>
  isTab(route) && !url.includes('?') ? app.move('switchTab', url) : app.move('navigateTo', withStrangersWords(url))

/** Waits until the page neither asks for anything nor changes, or gives up. */
export async function untilAtRest(app: WalkedApp) {
  const deadline = Date.now() + patienceMs
  let former = ''
  while (Date.now() < deadline) {
    await sleep(glanceMs)
    const { shape } = await (await app.screen()).evaluate(inspect, leak)
    if (shape === former && !app.hasOpenRequests())
      return
    former = shape
  }
}

/** Gives the problems by route. */
export async function walk(app: WalkedApp, spoil?: Spoil) {
  const found: Record<string, string[]> = {}
  await returnToBase(app)
  if (spoil)
    await app.arm([{ path: '', ...spoil }])
  for (const { route, url } of await routesToWalk(app)) {
    await openRoute(app, route, url)
    const problems = [...await judge(app, route, spoil), ...new Set(app.takeFaults())]
    if (problems.length)
      found[route] = problems
    if (process.env.PICTURES)
      await (await app.screen()).screenshot({ path: `${process.env.PICTURES}/${route.replaceAll('/', '~')}.png` })
    await returnToBase(app)
  }
  return found
}

/** Long enough for every route on a slow machine. */
export const walkTimeoutMs = 20 * 60_000
