import type { onTestFinished } from 'vitest'
import type { WalkedApp } from './walk'
import { inject } from 'vitest'
import { arm, logIn, openApp } from '../browser/app'
import { move } from '../browser/steps'
import { watchRequests } from '../look/at-rest'
import { readBooks } from '../money-faults'
import { newScreen } from '../screen'

/** The app in a browser of its own. */
export async function startBrowser(locale: string, finished: typeof onTestFinished): Promise<WalkedApp> {
  const screen = await newScreen()
  finished(() => screen.close())
  const page = await screen.newPage()
  const faults: string[] = []
  const requests = watchRequests(page)
  page.on('pageerror', error => faults.push(`throws ${error.message}`))
  // Vue and the loading hooks catch what goes wrong, and only log it
  page.on('console', message => message.type() === 'error' && /^\w*Error\b/.test(message.text()) && faults.push(`throws ${message.text().split('\n')[0]}`))
  page.on('request', request => request.url().startsWith('http') && !request.url().startsWith(inject('origin')) && faults.push(`asks ${request.url()}`))
  page.on('response', response => response.headers()['x-unknown-operation'] && faults.push(`asks for the unknown ${new URL(response.url()).pathname}`))
  await page.addInitScript((locale) => {
    localStorage.setItem('locale', locale)
    // A refused request that no page waits for is no error: the client has told the user
    addEventListener('unhandledrejection', event => event.reason instanceof Error || event.preventDefault())
  }, locale)
  await logIn(page)
  await openApp(page)
  await page.locator('.layout-blocks img').first().waitFor({ state: 'attached' }) // a home page that is drawn late would land on top of the first route

  return {
    books: await readBooks(page),
    arm: list => arm(page, list),
    move: (kind, url) => move(page, kind, url),
    stack: () => page.evaluate(() => (window as any).demoApp.pages().map(({ route }: { route: string }) => route)),
    screen: async () => page,
    hasOpenRequests: () => [...requests].some(request => ['xhr', 'script'].includes(request.resourceType())),
    reconnect: () => page.evaluate(() => ['offline', 'online'].forEach(event => dispatchEvent(new Event(event)))),
    hasSystemBar: () => page.locator('uni-page-head .uni-page-head-hd .uni-page-head-btn').first().isVisible(),
    takeFaults: () => faults.splice(0),
  }
}
