import { readdirSync, readFileSync } from 'node:fs'

const src = new URL('../../src/', import.meta.url)

/** What the pattern's first group finds in the app's code, for checks that span all features. */
export function findInSources(pattern: RegExp) {
  const files = readdirSync(src, { recursive: true, encoding: 'utf8' }).filter(path => /\.(?:ts|n?vue|scss)$/.test(path))
  return files.flatMap(path => [...readFileSync(new URL(path, src), 'utf8').matchAll(pattern)].map(([, found]) => found))
}
