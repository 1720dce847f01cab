import type { LayoutLink } from '../../src/common/api/layout'
import { existsSync } from 'node:fs'
import { expect, it } from 'vitest'
import { stores } from '../../demo/catalogue/stores'
import { appConfig } from '../../demo/decoration/app-config'
import { pageOf } from '../../demo/decoration/links'
import { pageById } from '../../demo/decoration/pages'
import { storeHome } from '../../demo/decoration/store-home'

/** The links of whatever the shop's owner has arranged; some of it is JSON text. */
function linksIn(content: unknown): LayoutLink[] {
  if (typeof content === 'string')
    return /^[[{]/.test(content) ? linksIn(JSON.parse(content)) : []
  if (!content || typeof content !== 'object')
    return []
  const own = 'linkUrl' in content || 'pageUrl' in content ? [content as LayoutLink] : []
  return [...own, ...Object.values(content).flatMap(linksIn)]
}

it('the demo\'s owner links only to pages that there are', () => {
  const links = linksIn([appConfig, pageById('11'), pageById('12'), stores.map(storeHome)])
  const targets = [...new Set(links.map(link => pageOf(link)?.split('?')[0]).filter(page => page !== undefined))]
  expect(targets).toContain('/pages/classify/detail')
  expect(targets.filter(page => !existsSync(`src${page}.vue`) && !existsSync(`src${page}.nvue`))).toEqual([])
})
