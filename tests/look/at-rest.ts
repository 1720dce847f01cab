import type { Page, Request } from 'playwright-core'
import { setTimeout as sleep } from 'node:timers/promises'

/** Shorter than a countdown's second, longer than the app's debounces. */
const quietMs = 500
const giveUpMs = 15_000

/** What is on the screen, as a text that changes with it; nothing while something slides or fades. */
function snapshot() {
  const isMoving = document.getAnimations().some(({ playState, effect }) => playState === 'running' && Number(effect?.getComputedTiming().endTime) < 1000)
  return isMoving || !document.body ? '' : `${location.href} ${document.querySelectorAll('*').length} ${document.body.textContent?.replace(/\d/g, '')}`
}

const openRequests = new WeakMap<Page, Set<Request>>()

/** Starts to note the requests that `atRest` waits for. */
export function watchRequests(page: Page) {
  if (!openRequests.has(page)) {
    const open = new Set<Request>()
    page.on('request', request => open.add(request))
    page.on('requestfinished', request => open.delete(request)).on('requestfailed', request => open.delete(request))
    openRequests.set(page, open)
  }
  return openRequests.get(page)!
}

/** Waits until a page neither loads nor changes, and says whether it came to that. For pictures: a test waits for what it checks. */
export async function atRest(page: Page) {
  const requests = watchRequests(page)
  const start = Date.now()
  let last = ''
  let changedAt = start
  while (Date.now() - changedAt < quietMs) {
    if (Date.now() - start > giveUpMs)
      return false
    await sleep(100)
    const now = await page.evaluate(snapshot).catch(() => '') // between two documents
    if (!now || now !== last || requests.size)
      changedAt = Date.now()
    last = now
  }
  return true
}
