import { createGenerator } from 'unocss'
import { expect, it } from 'vitest'
import unoConfig from '../../uno.config'
import { findInSources } from './sources'

const wordsIn = (texts: string[]) => texts.flatMap(text => text.split(/\s+/).filter(Boolean))

/** Names of colours and icons in scripts and bound classes; the others are properties of styles. */
const isColourOrIcon = (word: string) => /^!?(?:text|bg|border|i-mingcute)-\w/.test(word) && !/^(?:text-align|border-(?:left|radius))$/.test(word)

it('every class has a rule, a style of its own, or code that looks for it', async () => {
  const named = [
    ...wordsIn(findInSources(/\s[\w-]*class="([^"]+)"/g)),
    ...wordsIn(findInSources(/['`]([^'"`\n]+)['`]/g)).filter(isColourOrIcon),
  ]
  const { matched } = await (await createGenerator(unoConfig)).generate(new Set(named), { preflights: false })
  const isOfTheRuntime = (word: string) => word.startsWith('uni-')
  const soughtFor = new Set(findInSources(/(?:\.|useBelowBar\(')([a-z][\w-]*)/gi))
  expect(named.filter(word => !matched.has(word) && !soughtFor.has(word) && !isOfTheRuntime(word))).toEqual([])
})
