import type { Page } from 'playwright-core'
import { logIn, openApp } from './app'

/** What is on screen with this `data-test`. */
export const part = (page: Page, name: string) => page.locator(`[data-test="${name}"]:visible`)

/** The first text on screen that contains the words. */
export const text = (page: Page, words: string) => page.locator(`text=${words} >> visible=true`).first()

export const button = (page: Page, words: string) => page.locator('uni-button:visible', { hasText: words })

/** Waits until a part shows the content. */
export const shows = (page: Page, name: string, content: string | RegExp) => part(page, name).filter({ hasText: content }).first().waitFor()

export const confirmDialog = (page: Page) => page.locator('.uni-modal__btn_primary').click()

export async function openLoggedIn(page: Page, path: string) {
  await logIn(page)
  await openApp(page, path)
}

/** Types the payment password, once it is asked for. */
export async function typePassword(page: Page, password = '123456') {
  await part(page, 'password').waitFor()
  await page.keyboard.type(password)
}

/** The fields of the request to a path that an action causes. */
export async function asked(page: Page, path: string, act: () => Promise<unknown>) {
  const [request] = await Promise.all([page.waitForRequest(request => request.url().includes(path)), act()])
  return Object.fromEntries(new URLSearchParams(request.postData() ?? new URL(request.url()).search))
}

/** Opens a page without a reload, as the app does itself. */
export const move = (page: Page, kind: string, url?: string) =>
  page.evaluate(([kind, url]) => new Promise((success, fail) => (window as any).demoApp[kind!]({ url, success, fail })).then(() => {}), [kind, url])

/** The browser's Back. The URL changes before its page is drawn, and a Back in between makes the runtime drop the wrong page. */
export async function goBack(page: Page) {
  await page.waitForFunction(() => {
    const route = /^#\/(pages\/[^?]+)/.exec(location.hash)?.[1]
    return !route || (window as any).demoApp?.pages().at(-1)?.route === route
  })
  await page.goBack()
}
