import type { Browser, BrowserContext, Page } from 'playwright-core'
import type { RunnerTestCase } from 'vitest'
import process from 'node:process'
import { chromium } from 'playwright-core'
import { inject } from 'vitest'
import { phoneScreen } from './chromium'

let browser: Promise<Browser> | undefined

/** A phone's screen in the browser that all tests share, or in the one that ENGINE names: as if nobody had ever used it. */
export async function newScreen(): Promise<BrowserContext> {
  const { ENGINE: engine } = process.env
  if (engine === 'webkit')
    return (await import('./engines/webkit')).webkitScreen(inject('origin'))
  if (engine)
    return (await import('./engines/old-chromium')).oldScreen(engine, inject('origin'))
  browser ??= chromium.connect(inject('browser'))
  const context = await (await browser).newContext({ ...phoneScreen, baseURL: inject('origin') })
  context.setDefaultTimeout(20_000)
  return context
}

/** Leaves a picture of the screen in dist/failures when the test has failed. */
export async function keepFailure({ name, file, result }: Readonly<RunnerTestCase>, screen: () => Page | Promise<Page>) {
  if (result?.state === 'fail')
    await (await screen()).screenshot({ path: `dist/failures/${file.projectName} ${name.replace(/[^\p{L}\p{N}]+/gu, ' ')}.png` })
}

/** Waits for the end of whatever slides or fades. What turns without end, like a spinner, does not count. */
export async function untilStill(page: Page) {
  await page.waitForFunction(() => document.getAnimations().every(({ playState, effect }) =>
    playState !== 'running' || effect?.getComputedTiming().endTime === Infinity))
}
