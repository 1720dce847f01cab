/*
 * Checks how the demo server finds a handler: createRouter merges the routes of several areas into
 * one lookup, and findRoute serves the assembled set.
 */
import type { DemoRequest } from '../../demo/routes'
import { expect, it } from 'vitest'
import { dictionaryRoutes } from '../../demo/dictionaries'
import { findRoute } from '../../demo/registry'
import { createRouter } from '../../demo/router'

const [byId, count] = [() => ({}), () => ({})]

it('tries literal paths before patterns, and decodes each value once', () => {
  const find = createRouter({ a: { 'GET order/:id': byId }, b: { 'GET order/count': count } })
  expect(find('GET', 'order/count')?.handler).toBe(count)
  // The path must be split before it is decoded, or %2F would cut the value in two. Decoding twice
  // would turn %20 into a space.
  expect(find('GET', 'order/a%2Fb%2520%E5%88%B8')).toEqual({ handler: byId, params: { id: 'a/b%20券' } })
  expect([find('POST', 'order/1'), find('GET', 'order/'), find('GET', 'order/1/2')]).toEqual([undefined, undefined, undefined])
})

it('refuses what two areas both define, and a key that could never match', () => {
  // Parameter names do not tell routes apart, so :id and :code clash, and the error names both
  // areas.
  expect(() => createRouter({ a: { 'GET order/:id': byId }, b: { 'GET order/:code': byId } })).toThrow('both a and b')
  expect(() => createRouter({ a: { 'GET /order': byId } })).toThrow('should read like')
  expect(() => dictionaryRoutes([{ colours: [] }, { colours: [] }])).toThrow('colours')
})

// An unknown language gets the simplified Chinese label.
it.each([['zh_CN', '已关闭'], ['zh_HK', '已關閉'], ['en_US', 'Closed'], ['value', '已关闭']])('serves an area\'s dictionary in %s', (lang, dictLabel) => {
  const { handler, params } = findRoute('GET', 'system/dict/data/type/order_receiving_status')!
  expect(handler({ params, headers: { lang } } as unknown as DemoRequest))
    .toEqual({ data: expect.arrayContaining([{ dictValue: '5', dictLabel, cssClass: '1', dictCode: 6 }]) })
})
