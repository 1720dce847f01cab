/* eslint-disable antfu/no-top-level-await -- a script that nobody imports */
// Pictures of pages, side by side: `npm run look -- /pages/tabbar/index "/pages/order/index?type=1"`.
import type { Page } from 'playwright-core'
import type { Shot } from './side-by-side'
import { existsSync } from 'node:fs'
import process from 'node:process'
import { parseArgs } from 'node:util'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { chromiumPath, phoneScreen } from '../chromium'
import { atRest, watchRequests } from './at-rest'
import { takeShot, writeShots } from './side-by-side'

const usage = `npm run look -- [options] /pages/a "/pages/b?id=1" …
  --guest        not logged in
  --lang en_US   in this language
  --null         the page's own requests are answered with null for their data and rows
  --full         the whole height of each page
  --name wallet  writes dist/look/wallet-1.png … in place of look-1.png …`

const { values: options, positionals: paths } = parseArgs({
  allowPositionals: true,
  options: {
    guest: { type: 'boolean' },
    lang: { type: 'string' },
    null: { type: 'boolean' },
    full: { type: 'boolean' },
    name: { type: 'string', default: 'look' },
  },
})

function stop(reason: string): never {
  console.error(reason)
  process.exit(1)
}

if (!paths.length)
  stop(usage)
const server = await preview({ configFile: 'vite.preview.config.ts', preview: { port: 0, host: '127.0.0.1' } })
if (!existsSync(`${server.config.build.outDir}/index.html`))
  stop('There is no build to look at: npm test browser-build')
const browser = await chromium.launch({ executablePath: chromiumPath() })

/** A new visitor, with a shop of their own. */
async function newVisitor() {
  const page = await browser.newPage({ ...phoneScreen, deviceScaleFactor: 1, baseURL: server.resolvedUrls!.local[0] })
  const token = options.guest ? undefined : (await (await page.request.post('/demo/login')).json()).token
  await page.addInitScript((stored) => {
    Object.entries(stored).forEach(([key, value]) => value && localStorage.setItem(key, value))
    // A refused request that no page waits for is no error: the client has told the user
    addEventListener('unhandledrejection', event => event.reason instanceof Error || event.preventDefault())
  }, { token, locale: options.lang })
  watchRequests(page)
  return page
}

async function open(page: Page, path: string) {
  await page.goto(`/#${path}`)
  await page.waitForSelector('uni-page-body', { state: 'attached', timeout: 15_000 }).catch(() => {})
  return atRest(page)
}

/** What the app asks whatever the page is, learnt from a page that asks nothing. */
async function startUpRequests() {
  const page = await newVisitor()
  const asked = new Set<string>()
  page.on('request', request => asked.add(new URL(request.url()).pathname))
  await open(page, '/pages/404')
  await page.close()
  return asked
}

const spared = options.null ? await startUpRequests() : undefined

function watchProblems(page: Page) {
  const problems = new Set<string>()
  page.on('pageerror', error => problems.add(`error: ${error.message}`))
  // Vue catches what goes wrong in a component, and only logs it
  page.on('console', (message) => {
    if (message.type() === 'error')
      problems.add(`logged: ${message.text().split('\n')[0]} ${message.location().url.split('/').pop()}`)
  })
  page.on('response', async (response) => {
    const body = response.request().resourceType() === 'xhr' && await response.json().catch(() => {})
    if (body?.code && body.code !== 200)
      problems.add(body.code === 404 ? `unknown operation: ${body.msg}` : `refused: ${new URL(response.url()).pathname} ${body.code} ${body.msg}`)
  })
  return problems
}

/** Makes the screen as high as the page or its longest inner list. A list without an end is cut. */
async function unroll(page: Page) {
  const hidden = await page.evaluate(() => {
    const boxes = [...document.querySelectorAll('html, .uni-scroll-view')]
    return Math.max(...boxes.map(box => box.clientHeight && box.scrollHeight - box.clientHeight))
  })
  const { width, height } = phoneScreen.viewport
  await page.setViewportSize({ width, height: Math.min(height + hidden, 4 * height) })
  await atRest(page)
}

async function lookAt(path: string) {
  const page = await newVisitor()
  const problems = watchProblems(page)
  if (spared) {
    await page.route(url => !spared.has(url.pathname), route =>
      route.request().resourceType() === 'xhr' ? route.fulfill({ json: { code: 200, msg: '', data: null, rows: null } }) : route.continue())
  }
  if (!await open(page, path))
    problems.add('never came to rest')
  if (options.full)
    await unroll(page)
  const shown = new URL(page.url()).hash.slice(1)
  if (shown.split('?')[0] !== path.split('?')[0])
    problems.add(`went on to ${shown}`)
  const shot = await takeShot(page, path)
  console.log([`${problems.size ? '!' : '✓'} ${path}`, ...problems].join('\n    '))
  await page.close()
  return shot
}

const shots: Shot[] = []
for (let first = 0; first < paths.length; first += 3)
  shots.push(...await Promise.all(paths.slice(first, first + 3).map(lookAt)))
console.log((await writeShots(browser, shots, options.name)).join('\n'))
await browser.close()
await server.close()
