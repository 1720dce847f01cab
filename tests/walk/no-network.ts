// Opens every route while each request is lost, then lets the network return. Meanwhile a page says nothing that it would not say
// otherwise, "add an address" to somebody who has some, or 0 for a sum that is not known; and then it shows all that it shows otherwise.
// Where a page has tabs, its last one is also left and come back to.
import type { WalkedApp } from './walk'
import { setTimeout as sleep } from 'node:timers/promises'
import { untilStill } from '../screen'
import { leaveAndReturn, openRoute, passing, returnToBase, routesToWalk, untilAtRest } from './walk'

/** Says that there is none of something: a figure of 0, an empty list, an offer to add the first. */
const saysNone = /(?<!#)0|暂无|没有|添加|未登录/

const patienceMs = 8000

/** Runs in the page. Figures differ from one look to the next; whether there are any does not. */
function readTexts(ignored: string) {
  const body = document.querySelector<HTMLElement>('uni-page-body') ?? document.body
  const texts = new Set<string>()
  const walker = document.createTreeWalker(body, NodeFilter.SHOW_TEXT)
  while (walker.nextNode()) {
    const text = walker.currentNode.textContent!.trim().replace(/[\d.,:]*[1-9][\d.,:]*/g, '#')
    const element = walker.currentNode.parentElement!
    const { width, height, left, right } = element.getBoundingClientRect()
    if (text && !element.closest(ignored) && width > 0 && height > 0 && right > 1 && left < innerWidth - 1)
      texts.add(text)
  }
  return [...texts]
}

const without = (texts: string[], others: string[]) => texts.filter(text => !others.includes(text))

/** Gives what does not come back, however long one waits. */
async function lackOf(usual: string[], textsNow: () => Promise<string[]>) {
  const deadline = Date.now() + patienceMs
  let missing = usual
  while (missing.length && Date.now() < deadline) {
    await sleep(100)
    missing = without(usual, await textsNow())
  }
  return missing
}

/** Gives by route what a page should not have said, and what it still lacks. Several of them may share the routes: `part` of `parts`. */
export async function walkAbsences(app: WalkedApp, part = 0, parts = 1) {
  const found: Record<string, object> = {}
  const textsNow = async (ignored = '.is-placeholder') => (await app.screen()).evaluate(readTexts, ignored)

  async function look(route: string, url: string) {
    await returnToBase(app)
    await openRoute(app, route, url)
    await untilAtRest(app)
    return textsNow()
  }

  /** Gives what the last tab of the page has lost when its user comes back from another page. */
  async function leaveLastTab() {
    const tabs = (await app.screen()).locator('.sar-tabs__tab:visible')
    if (await tabs.count() < 2)
      return []
    await tabs.last().dispatchEvent('click') // the dialog of a former page may lie over it
    await untilAtRest(app)
    await untilStill(await app.screen()) // the former tab slides away
    // Their row scrolls, and a clock's zeros come and go
    const belowTabs = async () => (await textsNow('.is-placeholder, .sar-tabs__tab')).filter(text => /\p{L}/u.test(text))
    const before = await belowTabs()
    await leaveAndReturn(app)
    return lackOf(before, belowTabs)
  }

  for (const { route, url } of (await routesToWalk(app)).filter((_, index) => index % parts === part)) {
    if (passing.includes(route))
      continue
    const usual = await look(route, url)
    const lostOnTab = await leaveLastTab()
    await app.arm([{ path: '', drop: true }])
    const untrue = without(await look(route, url), usual).filter(text => saysNone.test(text))

    await app.arm([])
    await app.reconnect()
    let missing = await lackOf(usual, textsNow)
    if (missing.length) {
      const seenAgain = await look(route, url) // some texts come and go by themselves
      missing = missing.filter(text => seenAgain.includes(text))
    }
    const faults = app.takeFaults()
    if (untrue.length || missing.length || lostOnTab.length || faults.length)
      found[route] = { untrue, missing, lostOnTab, faults }
  }
  return found
}
