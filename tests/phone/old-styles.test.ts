/*
 * Reads every stylesheet of the phone build and collects the selectors, properties and functions
 * that came to browsers after the oldest phones we support. `isTooNew` compares MDN's
 * compatibility data with those phones, `newerThanPhones` applies it to a single declaration, and
 * the test allows only the names in `allowed`. Whatever remains is reported with its file and
 * selector.
 */
import type { Declaration, Rule } from 'postcss'
import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import postcss from 'postcss'
import { expect, it } from 'vitest'
import { oldestPhones } from '../../build/oldest-phones'
import { builds } from '../../vite.preview.config'

const { css } = createRequire(import.meta.url)('@mdn/browser-compat-data') // too large for Vite to import

/** Newer styles that may stand in the build. */
const allowed = [
  ...['aspect-ratio', 'gap in a flex box', 'max()'], // build/old-phone-styles.ts replaces them
  ...['content-visibility', 'contain-intrinsic-size'], // only make a long list faster
  ...['text-wrap', 'outline', 'overscroll-behavior', 'scrollbar-width', '-webkit-touch-callout'], // polish
  ...['cursor', 'resize', ':backdrop'], // nothing that a phone shows
]

/** Whether a browser had it later than the oldest phones, or has it under another name alone. */
function isTooNew({ __compat: compat }: any = {}) {
  // The first version with the plain feature. Support is either one entry or a list, so both are
  // flattened to a list. No entry at all gives 0, which counts as old enough; entries with only a
  // prefix, a flag or another name give 999, which is always too new; "≤37" becomes 37.
  const since = (browser: string) => {
    const entries = [compat?.support[browser] ?? []].flat()
    const plain = entries.find(({ prefix, flags, alternative_name }) => !prefix && !flags && !alternative_name)
    return entries.length ? Number.parseFloat(String(plain?.version_added || 999).replace('≤', '')) : 0
  }
  // Takes the version from the end of each name and relies on the order of `oldestPhones`: iOS
  // first, Chrome second.
  const [ios, chrome] = oldestPhones.map(phone => Number(/[\d.]+$/.exec(phone)))
  return since('safari_ios') > ios || since('chrome_android') > chrome
}

function newerThanPhones({ prop, value, parent }: Declaration) {
  const property = css.properties[prop]
  // A `-webkit-` twin in the same rule serves the older phones, so the plain property beside it is
  // no problem.
  const isPrefixedToo = (parent as Rule).some(other => other.type === 'decl' && other.prop === `-webkit-${prop}`)
  const functions = value.match(/[a-z-]+(?=\()/g) ?? []
  return [
    isTooNew(property) && !isPrefixedToo && prop,
    prop.endsWith('gap') && isTooNew(property?.flex_context) && 'gap in a flex box',
    / in \w+/.test(value) && isTooNew(css.types.gradient['linear-gradient'].interpolation_color_space) && 'colour space of a gradient',
    ...functions.map(name => isTooNew(css.types[name] ?? css.types.gradient?.[name]) && `${name}()`),
  ].filter(name => name !== false)
}

it('the oldest phones know all styles that they need', () => {
  const folder = join(builds, 'phone')
  const found: Record<string, string> = {}
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(path => path.endsWith('.css'))) {
    postcss.parse(readFileSync(join(folder, file), 'utf8')).walkRules((rule) => {
      // An escaped colon belongs to a class name and is skipped. Of `::backdrop` only the second
      // colon matches, hence `:backdrop` in the list above.
      const selectors = (rule.selector.match(/(?<!\\):[a-z-]+/g) ?? []).filter(name => isTooNew(css.selectors[name.slice(1)]))
      const styles = rule.nodes.flatMap(node => node.type === 'decl' ? newerThanPhones(node) : [])
      for (const name of [...selectors, ...styles])
        found[name] = `${file}: ${rule.selector}`
    })
  }
  // Shows that the search works at all: without it, a folder with no styles would pass. It has to
  // come before the allowed names are deleted.
  expect(Object.keys(found)).toContain('aspect-ratio')
  allowed.forEach(name => delete found[name])
  expect(found).toEqual({})
})
