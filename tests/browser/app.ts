import type { Browser, Page } from 'playwright-core'
import type { Fault } from '../../demo/faults'
import { chromium } from 'playwright-core'
import { test as base, inject } from 'vitest'

let browser: Promise<Browser> | undefined

/** A test with a phone's screen of its own: a new visitor of the demo tenant. An error that nobody caught fails it. */
export const test = base.extend<{ page: Page }>({
  page: async ({ task }, use) => {
    browser ??= chromium.connect(inject('browser'))
    const context = await (await browser).newContext({
      baseURL: inject('origin'),
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      isMobile: true,
      hasTouch: true,
      locale: 'zh-CN',
    })
    context.setDefaultTimeout(10_000)
    const errors: Error[] = []
    context.on('weberror', error => errors.push(error.error()))
    const page = await context.newPage()
    await use(page)
    if (task.result?.state === 'fail')
      await page.screenshot({ path: `dist/failures/${task.name.replace(/[^\p{L}\p{N}]+/gu, '-')}.png` })
    await context.close()
    if (errors.length)
      throw errors[0]
  },
})

/** Opens the app at a page: `openApp(page, '/pages/order/index?type=1')`. Without a path it starts with the splash. */
export async function openApp(page: Page, path = '/') {
  await page.goto(`/#${path}`)
  await page.waitForSelector('uni-page-body')
}

/** Lets things go wrong on the server, for this visitor only. Each call replaces what was armed before. */
export const arm = (page: Page, faults: Fault[]) => page.request.post('/demo/faults', { data: faults })

/** Has the demo's shopper logged in when the app opens. */
export async function logIn(page: Page) {
  const { token } = await (await page.request.post('/demo/login')).json()
  await page.addInitScript((token) => {
    if (sessionStorage.getItem('logged in')) // a later start: he may have logged out
      return
    sessionStorage.setItem('logged in', 'yes')
    localStorage.setItem('token', token)
  }, token)
}
