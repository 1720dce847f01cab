import type { CDPSession, Page } from 'playwright-core'
import type { Subject } from './subjects'
import { gzipSync } from 'node:zlib'

/** A first visit: nothing is cached, and the processor is slowed down. */
export interface Visit { page: Page, devtools: CDPSession, subject: Subject }

/** What a visitor does. Gives a number for each line of the table, or none where the subject has no such thing. */
type Scenario = (visit: Visit) => Promise<Record<string, number>>

export const median = (numbers: number[]) => [...numbers].sort((a, b) => a - b)[Math.floor(numbers.length / 2)]

/** Bytes of the scripts that had arrived at a moment, as a server sends them. */
async function scriptUntil(page: Page, moment: number) {
  const scripts = await page.evaluate(moment => performance.getEntriesByType('resource')
    .filter(entry => /\.js$/.test(entry.name) && (entry as PerformanceResourceTiming).responseEnd <= moment)
    .map(entry => entry.name), moment)
  const bodies = await Promise.all(scripts.map(async address => (await page.request.get(address)).body()))
  return bodies.reduce((sum, body) => sum + gzipSync(body).length, 0)
}

const start: Scenario = async ({ page, subject }) => {
  await page.goto(subject.origin)
  /** The moment that `find` names, once there is one. */
  const moment = async (find: (selector: string) => number | undefined) =>
    await (await page.waitForFunction(find, subject.ready, { polling: 'raf' })).jsonValue() as number
  const usable = await moment(selector => document.querySelector(selector) ? performance.now() : undefined)
  const drawn = await moment(() => performance.getEntriesByName('first-contentful-paint')[0]?.startTime)
  return {
    'first screen, ms': drawn,
    'script until then, KB': await scriptUntil(page, drawn) / 1024,
    'usable, ms': usable,
    'script until usable, KB': await scriptUntil(page, usable) / 1024,
  }
}

/** What the page holds in memory once the garbage is gone. */
async function memory(devtools: CDPSession) {
  await devtools.send('HeapProfiler.collectGarbage')
  const { metrics } = await devtools.send('Performance.getMetrics')
  return metrics.find(({ name }) => name === 'JSHeapUsedSize')!.value / 1024
}

/** The home page as its owner arranged it, pictures included. */
const home: Scenario = async ({ page, subject }) => {
  await page.goto(subject.origin)
  const drawn = await page.waitForFunction((selector) => {
    const isThere = [...document.querySelectorAll<HTMLElement>(selector)].some(part => part.clientHeight && part.checkVisibility({ checkOpacity: true }))
    return isThere && performance.now()
  }, subject.drawn, { polling: 'raf' })
  return { 'home page drawn, ms': await drawn.jsonValue() as number }
}

const thousand = 1000

/** A server with a thousand goods: those of the demo, over and over. */
async function answerWithThousand(page: Page, requests: string) {
  await page.route(requests, async (route) => {
    const { searchParams } = new URL(route.request().url())
    const [pageNum, pageSize] = [searchParams.get('pageNum'), Number(searchParams.get('pageSize'))]
    const answer = await (await route.fetch({ url: route.request().url().replace(/pageNum=\d+/, 'pageNum=1') })).json()
    const rows = Array.from({ length: pageSize }, (_, i) => ({ ...answer.rows[i % answer.rows.length], id: `${pageNum}-${i}` }))
    await route.fulfill({ json: { ...answer, rows, total: thousand } })
  })
}

/** Scrolls through all of them, as fast as they come. */
const goods: Scenario = async ({ page, devtools, subject }) => {
  const numbers: Record<string, number> = {}
  if (!subject.goods)
    return numbers
  const nodes = () => page.evaluate(() => document.querySelectorAll('*').length)
  await answerWithThousand(page, subject.goods.requests)
  await page.goto(subject.origin)
  await page.waitForSelector(subject.goods.card)
  const before = await memory(devtools)
  await page.waitForFunction((end) => {
    scrollTo(0, document.documentElement.scrollHeight)
    return document.body.textContent!.includes(end)
  }, subject.goods.end, { timeout: 300_000, polling: 100 })
  numbers['nodes after 1,000 goods'] = await nodes()
  numbers['memory of 1,000 goods, KB'] = await memory(devtools) - before
  return numbers
}

const moves: Scenario = async ({ page, devtools, subject }) => {
  const [first, second] = subject.pages
  const moveTo = (path: string) => page.evaluate(async (path) => {
    const before = performance.now()
    location.hash = path
    while (!document.querySelector(`uni-page[data-page="${path.slice(1)}"] uni-page-body`)?.clientHeight)
      await new Promise(requestAnimationFrame)
    return performance.now() - before
  }, path)
  async function goBack() {
    await page.goBack()
    await page.waitForFunction(path => !document.querySelector(`uni-page[data-page="${path.slice(1)}"]`), second)
  }
  await page.goto(`${subject.origin}#${first}`)
  await page.waitForSelector(subject.ready)
  const times = []
  let early = 0
  for (let i = 0; i < 60; i++) {
    times.push(await moveTo(second))
    await goBack()
    if (i === 9)
      early = await memory(devtools)
  }
  return { 'to another page, ms': median(times), 'memory after 20 moves, KB': early, 'growth in 100 more, KB': await memory(devtools) - early }
}

/** Each with how often it is run. */
export const scenarios: [Scenario, times: number][] = [[start, 7], [home, 5], [goods, 1], [moves, 1]]

/** What the app has set itself, given its number and that of the empty page. */
export const aims: Record<string, [text: string, isMet: (app: number, empty: number) => boolean]> = {
  'first screen, ms': ['1.5 × the empty page', (app, empty) => app <= 1.5 * empty],
  'script until then, KB': ['150', app => app <= 150],
  'nodes after 1,000 goods': ['3,000', app => app <= 3000],
  'growth in 100 more, KB': ['300: no page is kept', app => app <= 300],
}
