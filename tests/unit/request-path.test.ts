/*
 * Checks that values put into a path with `apiPath` stay in their segment, and that paths which
 * could climb out are refused before `phone.requests` records anything.
 */
import { expect, it } from 'vitest'
import { getGoodsPayResult } from '@/common/api/pay'
import { apiClient, apiPath, isLost } from '@/common/request'
import { phone } from './uni'

const guests = { custom: { auth: false } }

// List elements are encoded one by one and joined with bare commas; dots inside a longer text are
// harmless.
it.each([
  [7, 'a/7/b'],
  [0, 'a/0/b'],
  ['x/y?z=1#好', 'a/x%2Fy%3Fz%3D1%23%E5%A5%BD/b'],
  [[1, 'p/q'], 'a/1,p%2Fq/b'],
  ['v1..2.', 'a/v1..2./b'],
])('keeps the value %j inside its segment', async (value, sent) => {
  await apiClient.get(apiPath`a/${value}/b`, guests).catch(() => {})
  expect(phone.requests.map(({ url }) => url)).toEqual([`/${sent}`])
})

// Covers dots encoded once or twice, and empty values, which would shorten the path.
it.each([
  ...['..', '.', '%2e%2E', '.%2e', '%252e%252e', '..;x', '.\t.', 'x\\..', 'x%2F..%2Fy', '%ff%2f%2e%2e'].map(text => `a/${text}/b`),
  'a/..?x=1',
  'a/..#x',
  ...['../../b', '', null, undefined, []].map(value => apiPath`a/${value}`),
])('refuses the path %j, and not as a lost request', async (path) => {
  const calls = [apiClient.post(path, guests), apiClient.upload(path, { ...guests, filePath: 'f', name: 'file' })]
  expect(await Promise.all(calls.map(call => call.catch(isLost)))).toEqual([false, false])
  expect(phone.requests).toEqual([])
})

it('lets no paycode from a link call another operation', async () => {
  // With a token stored, a missing login cannot be what stops the request.
  phone.storage.set('token', 'x')
  await expect(getGoodsPayResult('../../../../customer/api/logOff')).rejects.toBeDefined()
  expect(phone.requests).toEqual([])
})
