/*
 * Shares the walk without a network among three concurrent browsers, expecting no findings.
 */
import { it } from 'vitest'
import { startBrowser } from './browser'
import { walkAbsences } from './no-network'
import { walkTimeoutMs } from './walk'

/** They wait more than they work. */
const walkers = [0, 1, 2]

it.concurrent.for(walkers)('every page recovers from a lost network, and its last tab from a look at another page (%i)', { timeout: walkTimeoutMs }, async (walker, { expect, onTestFinished }) => {
  // Each takes every third route: walker 1 those at index 1, 4, 7.
  expect(await walkAbsences(await startBrowser('zh_CN', onTestFinished), walker, walkers.length)).toEqual({})
})
