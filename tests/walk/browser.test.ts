/*
 * Walks the app's pages in a browser of its own per case, by language and by spoil, expecting no
 * findings.
 */
import { it } from 'vitest'
import { startBrowser } from './browser'
import { spoils, walk, walkTimeoutMs } from './walk'

// Concurrent tests need the `expect` of their own context.
it.concurrent.for(['zh_CN', 'zh_HK', 'en_US'])('every page opens in %s', { timeout: walkTimeoutMs }, async (locale, { expect, onTestFinished }) => {
  expect(await walk(await startBrowser(locale, onTestFinished))).toEqual({})
})

it.concurrent.for(Object.entries(spoils))('every page bears %s', { timeout: walkTimeoutMs }, async ([, spoil], { expect, onTestFinished }) => {
  expect(await walk(await startBrowser('zh_CN', onTestFinished), spoil)).toEqual({})
})
