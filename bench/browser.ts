// The browser build, with the processor slowed four times.
import type { CDPSession, Page } from 'playwright-core'
import type { Subject } from './subjects'
import type { Sample } from './table'
import { chromium } from 'playwright-core'
import { chromiumPath } from '../tests/chromium'
import { median, times } from './table'

/** A first visit: nothing is cached, and the processor is slowed down. */
interface Visit { page: Page, devtools: CDPSession, subject: Subject }

/** What a visitor does. Gives a number for each line of the table, or none where the subject has no such thing. */
type Scenario = (visit: Visit) => Promise<Record<string, number>>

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
    const isThere = [...document.querySelectorAll<HTMLElement>(selector)].some(part =>
      part.clientHeight && part.checkVisibility({ checkOpacity: true }) && (!(part instanceof HTMLImageElement) || part.naturalWidth))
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
    const { __vue_app__: app } = document.querySelector('#app') as any
    // As the runtime's own `navigateTo` does: a typed URL would start the app anew
    app.config.globalProperties.$router.push({ path, force: true, state: { __type__: 'navigateTo', __id__: Date.now() } })
    while (!document.querySelector(`uni-page[data-page="${path.slice(1)}"] uni-page-body`)?.clientHeight) {
      if (performance.now() - before > 30_000)
        throw new Error(`${path} does not open`)
      await new Promise(requestAnimationFrame)
    }
    return performance.now() - before
  }, path)
  async function goBack() {
    await page.goBack()
    await page.waitForFunction(path => !document.querySelector(`uni-page[data-page="${path.slice(1)}"]`), second)
  }
  await page.goto(`${subject.origin}#${first}`)
  await page.waitForSelector(subject.ready)
  const durations = []
  let early = 0
  for (let i = 0; i < 60; i++) {
    durations.push(await moveTo(second))
    await goBack()
    if (i === 9)
      early = await memory(devtools)
  }
  return { 'to another page, ms': median(durations), 'memory after 20 moves, KB': early, 'growth in 100 more, KB': await memory(devtools) - early }
}

/** Each with how often it is run. */
const scenarios: [Scenario, count: number][] = [[home, times], [goods, 1], [moves, 1]]

export async function measureInBrowser(subjects: Subject[]) {
  // What visitors have, and what the aim was taken in. The shell draws an empty page a third sooner, which raises every ratio.
  const browser = await chromium.launch({ executablePath: chromiumPath('whole') })
  const samples: Sample[] = []
  for (const [scenario, count] of scenarios) {
    for (let i = 0; i < count; i++) {
      for (const subject of subjects) {
        const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true })
        const page = await context.newPage()
        const devtools = await context.newCDPSession(page)
        await devtools.send('Performance.enable')
        await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
        samples.push({ subject: subject.name, numbers: await scenario({ page, devtools, subject }) })
        await context.close()
      }
    }
  }
  await browser.close()
  return samples
}
