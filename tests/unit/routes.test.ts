/*
 * Compares the page files under src/pages, without their components, with the keys of the route
 * table, so that a gap on either side fails.
 */
import { readdirSync } from 'node:fs'
import { expect, it } from 'vitest'
import { routeTable } from '../walk/routes'

it('every page has its row in tests/routes, and every row its page', async () => {
  const files = readdirSync('src/pages', { recursive: true, encoding: 'utf8' }).filter(file => /\.n?vue$/.test(file) && !file.includes('components/'))
  expect(Object.keys(await routeTable()).sort()).toEqual(files.map(file => `pages/${file.replace(/\.n?vue$/, '')}`).sort())
})
