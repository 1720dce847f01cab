import type { Page } from 'playwright-core'
import type { Fault } from '../../demo/faults'
import { test as base, inject } from 'vitest'
import { keepFailure, newScreen } from '../screen'

/** A test with a phone's screen of its own: a new visitor of the demo tenant. An error that nobody caught fails it, and so does a request to any host but the app's own. */
export const test = base.extend<{ page: Page }>({
  page: async ({ task }, use) => {
    const screen = await newScreen()
    const errors: Error[] = []
    screen.on('weberror', error => errors.push(error.error()))
    screen.on('request', (request) => {
      if (request.url().startsWith('http') && !request.url().startsWith(inject('origin')))
        errors.push(new Error(`The app asked another host: ${request.url()}`))
    })
    // A refused request that no page waits for is no error: the client has told the user
    await screen.addInitScript(() => addEventListener('unhandledrejection', event => event.reason instanceof Error || event.preventDefault()))
    const page = await screen.newPage()
    await use(page)
    await keepFailure(task, () => page)
    await screen.close()
    if (errors.length)
      throw errors[0]
  },
})

/** Opens the app at a page: `openApp(page, '/pages/order/index?type=1')`. Without a path it starts with the splash. */
export async function openApp(page: Page, path = '/') {
  await page.evaluate(() => void ((window as any).isFormer = true)) // where the app runs already, it starts anew
  await page.goto(`/#${path}`)
  await page.waitForFunction(() => !(window as any).isFormer && document.querySelector('uni-page-body'))
}

/** Lets things go wrong on the server, for this visitor only. Each call replaces what was armed before. */
export const arm = (page: Page, faults: Fault[]) => page.request.post('/demo/faults', { data: faults })

/** Keeps the server's responses for a URL back until the test lets them go. */
export async function hold(page: Page, address: RegExp) {
  const answered = page.waitForResponse(address)
  let release = () => {}
  const released = new Promise<void>(resolve => release = resolve)
  await page.route(address, route => released.then(() => route.continue()))
  return async () => {
    release()
    await answered
  }
}

/** Has the demo's shopper logged in when the app opens. */
export async function logIn(page: Page) {
  const { token } = await (await page.request.post('/demo/login')).json()
  await page.addInitScript((token) => {
    if (sessionStorage.getItem('logged in')) // a later start: the user may have logged out
      return
    sessionStorage.setItem('logged in', 'yes')
    localStorage.setItem('token', token)
  }, token)
}

/** Ends the visit and logs in as a new visitor's shopper, on a page that is not the app's. */
export async function startAnew(page: Page) {
  await page.goto('/demo/shop/exchange.html')
  await page.context().clearCookies()
  const { token } = await (await page.request.post('/demo/login')).json()
  await page.evaluate((token) => {
    localStorage.clear()
    localStorage.setItem('token', token)
  }, token)
  return token as string
}
