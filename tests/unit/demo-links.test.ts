/*
 * Checks the demo's decoration against the source tree: links must lead to page files that exist,
 * and showcase blocks must have a component to draw them. Paths are relative, so the tests have to
 * run from the project's root.
 */
import type { LayoutItem, LayoutLink } from '../../src/common/api/layout'
import { existsSync } from 'node:fs'
import { expect, it } from 'vitest'
import { stores } from '../../demo/catalogue/stores'
import { appConfig } from '../../demo/decoration/app-config'
import { pageOf } from '../../demo/decoration/links'
import { pageById } from '../../demo/decoration/pages'
import { storeHome } from '../../demo/decoration/store-home'
import { blockFolder } from '../../src/components/layout-blocks/blocks'

/** The links of whatever the shop's owner has arranged; some of it is JSON text. */
function linksIn(content: unknown): LayoutLink[] {
  // Layouts are stored as text, so anything starting like JSON is parsed and searched too; other
  // text holds no links.
  if (typeof content === 'string')
    return /^[[{]/.test(content) ? linksIn(JSON.parse(content)) : []
  if (!content || typeof content !== 'object')
    return []
  // An object that is a link is still searched further, as it may contain others.
  const own = 'linkUrl' in content || 'pageUrl' in content ? [content as LayoutLink] : []
  return [...own, ...Object.values(content).flatMap(linksIn)]
}

it('the demo\'s owner links only to pages that there are', () => {
  const links = linksIn([appConfig, pageById('11'), pageById('12'), stores.map(storeHome)])
  const targets = [...new Set(links.map(link => pageOf(link)?.split('?')[0]).filter(page => page !== undefined))]
  // Without a page known to be linked, an empty list of targets would pass the next check.
  expect(targets).toContain('/pages/classify/detail')
  expect(targets.filter(page => !existsSync(`src${page}.vue`) && !existsSync(`src${page}.nvue`))).toEqual([])
})

it('every block of the showcase is one that its screen draws', () => {
  const names = JSON.parse(pageById('11')!.text!.pageLayout!).map(({ componentsName }: LayoutItem) => componentsName) as string[]
  const settingsOfThePage = ['page', 'popAdvertising']
  expect(names.filter(name => !settingsOfThePage.includes(name) && !blockFolder('layout', name))).toEqual([])
})
